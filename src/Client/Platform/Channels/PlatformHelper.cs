/// <summary>Tells the maker's own builds from those of outside publishers.</summary>
public static class PlatformHelper
{
    public static bool IsDevPlatform(Platform platform) => platform is Platform.Default or Platform.Release;
}
