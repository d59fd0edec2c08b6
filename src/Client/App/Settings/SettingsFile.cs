/// <summary>
/// The one settings file beside the program, read once. Each subsystem describes its own section as a small class
/// and fetches it with <see cref="Section{T}"/>; start options and tests change the object they get.
/// </summary>
public static class SettingsFile
{
    private static readonly Lazy<SettingsDocument> Document = new(Read);
    private static readonly Dictionary<string, object> Sections = [];

    public static string Path { get; } = System.IO.Path.Combine(AppContext.BaseDirectory, "settings.json");

    /// <summary>The section of that name, always the same object; one that the file lacks has its defaults.</summary>
    public static T Section<T>(string name) where T : class, new()
    {
        lock (Sections)
        {
            if (!Sections.TryGetValue(name, out object? section))
            {
                section = Document.Value.Read(name, new T());
                Sections[name] = section;
            }
            return (T)section;
        }
    }

    /// <summary>A single value at the top of the file.</summary>
    public static T Value<T>(string name, T fallback)
    {
        lock (Sections)
            return Document.Value.Read(name, fallback);
    }

    public static bool Has(string name)
    {
        lock (Sections)
            return Document.Value.Has(name);
    }

    /// <summary>Drops the changes that were made to sections.</summary>
    internal static void Forget()
    {
        lock (Sections)
            Sections.Clear();
    }

    private static SettingsDocument Read() => new(File.ReadAllText(Path));
}
