namespace glib;

/// <summary>The lines that the update screen shows of a run.</summary>
internal static class UpdateLog
{
    public static void Line(string text) => G.GlobalEventBridge.Invoke(EventNames.HotUpdateNewLog, text);

    public static void Step(string text) => Line($"<color=#ff00ff>[>>]{text}</color>");

    public static void Trouble(string text) => Line($"<color=#ff0000>{text}</color>");

    public static void Failed(FileItem file) => Trouble("[!F]" + file.FileRelPath);
}
