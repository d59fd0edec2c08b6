namespace Engine.Platform;

/// <summary>What the program says it runs on.</summary>
public enum PlatformKind
{
    Linux,
    Windows,
    MacOS,
    Android,
    IPhone,
    Web,
    WindowsEditor,
    MacOSEditor,
}
