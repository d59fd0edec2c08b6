/*
 * Covers the game as a program: its runs from a command line, their log, pictures and exit codes,
 * the parsing of options, and the replay of recorded input. The first two tests run the whole
 * program through GameProgram; the others call Options and InputRecording directly.
 */
using Engine.Input;
using Velquin.Play;
using Velquin.Testing;

namespace World.Tests;

public sealed class ProgramTests : EngineTest
{
    [Fact]
    public void A_stepped_run_ends_after_its_frames_at_a_fixed_time_and_leaves_its_pictures()
    {
        using var program = new GameProgram();
        GameRun run = program.Run(frames: 50, input: "3 down 10 10\n4 up 10 10", pictures: [1, 50], "--size", "640x360").Expect();

        Assert.Contains("Ended after 50 frames, at 2025-06-02T12:00:01.0000000Z", run.Log);
        Assert.Equal([(640, 360), (640, 360)], run.Pictures.Values.Select(picture => (picture.Width, picture.Height)));
    }

    [Fact]
    public void A_logged_error_and_a_wrong_recording_have_exit_codes_of_their_own()
    {
        using var program = new GameProgram();
        // A file stands where the picture's folder should be, so writing below it must fail.
        string blocked = Path.Combine(TempFolder, "file");
        File.WriteAllText(blocked, "");

        Assert.Contains("could not be written", program.Run(2, options: ["--picture", "1", Path.Combine(blocked, "a.png")]).Expect(1).Log);
        // The first line is a comment and accepted; the second lacks its y. Comments count as
        // lines, and a bad recording ends with 2, a logged error with 1.
        Assert.Contains("Line 2 of", program.Run(2, input: "# fine\n1 down 10").Expect(2).Log);
    }

    [Theory]
    [InlineData("--fast", "no option --fast")]
    [InlineData("--frames 0", "--frames needs")]
    [InlineData("--data --offscreen", "--data needs")]
    [InlineData("--size 800", "--size needs")]
    [InlineData("--step NaN", "--step needs")]
    [InlineData("--step 0,0333", "--step needs")]
    [InlineData("--server example.org", "--server needs")]
    [InlineData("--picture 11 a.png --frames 10", "Frame 11")]
    public void A_wrong_command_line_is_refused_in_plain_words(string line, string expected) =>
        Assert.Contains(expected, Assert.Throws<UsageException>(() => Options.Parse(line.Split(' '))).Message);

    /// <summary>
    /// The word after --gallery is its page unless it is missing or another option, as in
    /// "--gallery --offscreen"; the page is then empty.
    /// </summary>
    [Theory]
    [InlineData("--gallery", "")]
    [InlineData("--gallery --offscreen", "")]
    [InlineData("--seed -3 --gallery Text --server [::1]:80", "Text")]
    [InlineData("--server https://updates.example:443 --gallery Text", "Text")]
    public void The_page_of_the_gallery_may_be_left_out(string line, string page) =>
        Assert.Equal(page, Options.Parse(line.Split(' ')).GalleryPage);

    [Fact]
    public void Recorded_events_come_in_their_frames()
    {
        // Frame 2 is written before frame 1, and two spaces stand inside the text: events go by
        // their number, and the text is kept as it is.
        var recording = new InputRecording(["2 text two  words", "1 down 10.5 20", "", "2 key LeftControl a"], "test");
        TextInput.Begin();

        recording.Feed(1);
        Step();
        // No strokes yet: the text of frame 2 must not come early.
        Assert.Equal((true, 10.5f, 20f, 0), (Pointer.WentDown, Pointer.Position.X, Pointer.Position.Y, TextInput.Strokes.Length));

        recording.Feed(2);
        Step();
        Assert.Equal(("two  words", Key.A), (TextInput.Strokes[0].Text, TextInput.Strokes[^1].Key));
        Assert.Equal(KeyModifiers.Control, TextInput.Strokes[^1].Modifiers);
    }
}
