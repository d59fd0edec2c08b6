using Engine.Platform;

/// <summary>The localisation system's folders among the player's files.</summary>
public static class I18NDirectory
{
    public const string RootFolder = "i18n";

    /// <summary>Holds a folder for each unpacked zip; emptied whenever the manager initialises.</summary>
    public static string ZipTempFolder => Folder("ziptemp");

    public static string TempFolder => Folder("temp");

    /// <summary><see cref="I18NHttpCache"/> keeps its files in the download cache instead.</summary>
    [ForScripts]
    public static string HttpCacheFolder => Folder("httpcache");

    private static string Folder(string name) => Path.Combine(App.PersistentPath, RootFolder, name);
}
