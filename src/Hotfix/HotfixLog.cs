namespace glib;

/// <summary>Where <see cref="Hotfixer"/> reports. This assembly lies below the client's logs, so the script host connects them.</summary>
[EditorOnlyClass]
#pragma warning disable RS0030 // Until the logs are connected there is only the console.
public static class HotfixLog
{
    /// <summary>A replacement was installed.</summary>
    public static Action<string> Message { get; set; } = _ => { };

    /// <summary>A replacement was refused or removed.</summary>
    public static Action<string> Error { get; set; } = Console.Error.WriteLine;

    /// <summary>A class, method or field that a script asked for does not exist.</summary>
    public static Action<string> LookupError { get; set; } = Console.Error.WriteLine;
}
