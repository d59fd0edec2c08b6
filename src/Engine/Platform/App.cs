using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Engine.Platform;

/// <summary>The running program: what it is, where its files are, and what it may ask of the desktop.</summary>
public static class App
{
    private static string? _persistentPath;
    private static string _ownClipboard = "";
    private static Reachability? _reachability;

    static App()
    {
        Reset();
        GameLoop.Resetting += Reset;
    }

    /// <summary>The desktop that the program runs on, unless it was started as something else.</summary>
    public static PlatformKind Kind { get; set; }

    public static bool InEditor => false;

    public static bool IsPlaying => true;

    public static bool IsDevelopmentBuild { get; set; }

    public static string Identifier { get; set; } = "app";

    /// <summary>Stands before <see cref="Identifier"/> in the usual <see cref="PersistentPath"/>.</summary>
    public static string CompanyFolder { get; set; } = "";

    public static string Version { get; set; } = "1.0.0";

    public static SystemLanguage SystemLanguage { get; set; }

    /// <summary>Only remembered: on a desktop the program always keeps running, or it would lose its connections.</summary>
    public static bool RunInBackground { get; set; } = true;

    /// <summary>Whether a minimised window counts as paused, as a suspended system does. Losing the focus never does.</summary>
    public static bool PausesWhenMinimized { get; set; }

    /// <summary>The app around the program on a phone. Without one, every call raises <see cref="HostMissingException"/>.</summary>
    public static IHostBridge Host { get; set; }

    /// <summary>The folder for everything that the program keeps between runs. It exists once it has been asked for.</summary>
    public static string PersistentPath
    {
        get => _persistentPath ??= CreateFolder(DefaultPersistentPath());
        set
        {
            Preferences.Close();
            _persistentPath = CreateFolder(value);
        }
    }

    /// <summary>The program's own folder.</summary>
    public static string DataPath { get; } = Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory);

    /// <summary>The folder of the files that are shipped with the program.</summary>
    public static string PackagePath { get; set; }

    public static string PackageUrl => "file://" + PackagePath;

    /// <summary>What the system reports, until a value is set.</summary>
    public static Reachability Reachability
    {
        get => _reachability ?? NetworkWatch.Current;
        set => _reachability = value;
    }

    /// <summary>The desktop's clipboard; without a window, one of the program's own.</summary>
    public static string Clipboard
    {
        get => Window.Current is { IsOffscreen: false } ? SDL_GetClipboardText() ?? "" : _ownClipboard;
        set
        {
            _ownClipboard = value ?? "";
            if (Window.Current is { IsOffscreen: false })
                SDL_SetClipboardText(_ownClipboard);
        }
    }

    /// <summary>Raised for every address that <see cref="OpenUrl"/> accepts, also without a desktop to open it on.</summary>
    public static event Action<string>? UrlOpened;

    /// <summary>Lets the frame end, runs the <c>AppQuitting</c> hooks, then ends the loop.</summary>
    public static void Quit() => GameLoop.Quit();

    /// <summary>Opens an absolute http or https address in the player's browser; anything else is refused.</summary>
    public static bool OpenUrl(string? url)
    {
        if (!Address.TryWeb(url, out Uri? address))
        {
            GameConsole.Warning("An address was not opened: only http and https are allowed.");
            return false;
        }

        UrlOpened?.Invoke(address.AbsoluteUri);
        return Window.Current is not { IsOffscreen: false } || SDL_OpenURL(address.AbsoluteUri);
    }

    /// <summary>Shows a box of the desktop's own until the player closes it. Needs no window; false where there is no desktop.</summary>
    public static unsafe bool ShowMessage(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>Joins a folder and a relative path that came from outside.</summary>
    /// <exception cref="ArgumentException">The path is empty, rooted, climbs, or holds a backslash or a drive.</exception>
    public static string Inside(string root, string relative) => IsSafeRelativePath(relative)
        ? Path.Join(root, relative)
        : throw new ArgumentException($"The path \"{relative}\" would leave its folder.", nameof(relative));

    /// <summary>Whether <see cref="Inside"/> would accept the path.</summary>
    public static bool IsSafeRelativePath(string? relative)
    {
        if (string.IsNullOrEmpty(relative) || relative[0] == '/' || relative.AsSpan().ContainsAny('\\', ':', '\0'))
            return false;

        // Windows drops blanks and dots from the end of a name, so ".. " climbs too.
        return !relative.Split('/').Any(name => name.StartsWith("..", StringComparison.Ordinal) && name.TrimEnd('.', ' ') == "");
    }

    [MemberNotNull(nameof(Host), nameof(PackagePath))]
    private static void Reset()
    {
        Kind = OperatingSystem.IsWindows() ? PlatformKind.Windows : OperatingSystem.IsMacOS() ? PlatformKind.MacOS : PlatformKind.Linux;
        SystemLanguage = SystemLanguages.Of(CultureInfo.CurrentUICulture.Name);
        Host = NoHost.Instance;
        PackagePath = Path.Combine(DataPath, "Package");
        PausesWhenMinimized = false;
        UrlOpened = null;
        _reachability = null;
        _ownClipboard = "";
    }

    private static string DefaultPersistentPath() => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        CompanyFolder,
        Identifier);

    private static string CreateFolder(string path) => Path.TrimEndingDirectorySeparator(Directory.CreateDirectory(path).FullName);
}
