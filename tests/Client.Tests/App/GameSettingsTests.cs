/*
 * Checks that the target platform picks the pair of web and game hosts, while a custom host, once
 * set, serves for both.
 */
namespace Client.Tests;

public sealed class GameSettingsTests : ClientTest
{
    [Theory]
    [InlineData(Platform.Default, "", "dev:1", "dev:2")]
    [InlineData(Platform.Release, "", "live:1", "live:2")]
    [InlineData(Platform.Steam, "", "dev:1", "dev:2")]
    [InlineData(Platform.Release, "mine:3", "mine:3", "mine:3")]
    public void The_platform_chooses_the_hosts_unless_one_is_set(Platform platform, string custom, string web, string game)
    {
        HostSettings hosts = HostSettings.Current;
        (hosts.DevelopmentWeb, hosts.DevelopmentGame, hosts.ProductionWeb, hosts.ProductionGame) = ("dev:1", "dev:2", "live:1", "live:2");
        GameSettings settings = GameSettings.Instance;
        settings.TargetPlatform = platform;
        settings.SetCustomServerHost(custom);

        Assert.Equal(($"https://{web}/tavrel/mobile/", game), (settings.GetServerUrl(), settings.GetInUseTcpServerHost()));

        // Steam is answered with the development hosts but logs an error at each lookup. The
        // assertion above makes two lookups, so two errors are taken here.
        for (int i = 0; platform == Platform.Steam && i < 2; i++)
            ExpectError("unhandle game platform:Steam");
    }
}
