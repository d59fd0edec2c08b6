/*
 * Checks how the settings text is read: malformed or mistyped input throws an IOException that
 * names the place, while an unknown name is merely logged.
 */
namespace Client.Tests;

public sealed class SettingsDocumentTests : ClientTest
{
    [Theory]
    [InlineData("{\n  \"logging\": true\n  \"build\": {}\n}", "line 3")]
    [InlineData("[]", "line 1")]
    [InlineData("""{ "build": {}, "build": {} }""", "Key: build")]
    [InlineData("""{ "build": 5 }""", "\"build\"")]
    [InlineData("""{ "build": { "versionCode": "one" } }""", "\"build.versionCode\"")]
    [InlineData("""{ "build": { "targetPlatform": "Desk" } }""", "\"build.targetPlatform\"")]
    public void A_slip_is_told_with_its_place(string text, string place) =>
        Assert.Contains(place, Assert.Throws<IOException>(() => new SettingsDocument(text)).Message);

    [Fact]
    public void An_unknown_name_is_told_and_passed_over()
    {
        // "Logging" is taken in spite of its capital, so two warnings are expected, not three, and
        // buildNumber is read although its neighbour is unknown.
        var document = new SettingsDocument("""
            { "Logging": true, "pauseWhenMinimised": true, "build": { "buildNumber": 7, "sandBoks": "" } }
            """);

        Assert.Equal(7, document.Read("build", new GameSettings()).BuildNumber);
        Assert.Equal(
            ["settings.json: there is no setting \"pauseWhenMinimised\".", "settings.json: there is no setting \"build.sandBoks\"."],
            Logged.Select(entry => entry.Text));
    }

    [Fact]
    public void The_program_knows_every_name_in_its_own_settings()
    {
        _ = new SettingsDocument(File.ReadAllText(SettingsFile.Path));

        Assert.Empty(Logged);
    }
}
