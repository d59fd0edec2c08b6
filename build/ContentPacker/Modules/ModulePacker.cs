/*
 * Turns compiled script modules into enciphered files plus an XML plugin list, and separately
 * checks what they refer to. Pack reads and sorts the modules, describes each one except Common
 * for the list, and passes every file to the caller's write callback. Describe checks only the
 * form of entries and the plugin ids in them. Whether the tables and texts exist is left to
 * CheckReferences, which needs the finished data files and gathers all mistakes before it throws.
 */
using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using glib;
using Velquin.ContentPacker.Data;
using Velquin.ContentPacker.Shipping;
using static glib.GPluginRuntimeNode;

namespace Velquin.ContentPacker.Modules;

/// <summary>Packs script modules and writes their plugin list. The same modules always give the same bytes.</summary>
public static partial class ModulePacker
{
    /// <summary>
    /// Needs at least two parts joined by dots: "Shop.Title" fits, "Shop" and "Shop.Buy now" do
    /// not.
    /// </summary>
    [GeneratedRegex(@"^\w+(\.\w+)+$")]
    private static partial Regex KeyForm { get; }

    /// <param name="write">Takes each file with its path in the package.</param>
    /// <exception cref="ContentException">The modules could not be loaded as they ask to be.</exception>
    public static void Pack(IEnumerable<string> assemblyFiles, Action<string, byte[]> write)
    {
        // The order of the input must not show in the output, so modules are sorted by name; the
        // ids and the plugin list take over that order.
        ScriptModule[] modules = [.. assemblyFiles.Select(ScriptModule.Read).OrderBy(module => module.Name, StringComparer.Ordinal)];
        // Common is left out, so a reference to it adds no dependency, and an entry that names it
        // as a plugin is refused.
        string[] ids = [.. modules.Select(module => module.Name).Where(name => name != ScriptModule.Common)];
        List<XElement> plugins = [];
        foreach (ScriptModule module in modules)
        {
            if (module.Name != ScriptModule.Common)
                plugins.Add(Describe(module, ids));
            else if (Depends(module, ids).Concat(module.Metadata["PostAction"]).FirstOrDefault() is { } entry)
                throw new ContentException($"the module {module.Name} is loaded before all else and cannot ask for \"{entry}\"");

            string path = GPluginUtils.GetRuntimePath(module.RuntimeName);
            GPluginUtils.PRunRt(module.Image, Path.GetFileName(path), 0, 0);
            // Files go out as the loop runs. If a later module fails, write has already received
            // the earlier ones, but not the plugin list.
            write(path, Cipher.Encipher(module.Image, path));
        }

        string list = $"<?xml version=\"1.0\" encoding=\"utf-8\"?>\n{new XElement("PluginList", new XElement("Plugins", plugins))}";
        // XElement breaks lines as the platform does; one form keeps the bytes equal everywhere.
        byte[] plain = Encoding.UTF8.GetBytes(list.ReplaceLineEndings("\n"));
        write(GPluginUtils.DEFAULT_PLUGIN_XML, Cipher.Encipher(plain, GPluginUtils.DEFAULT_PLUGIN_XML));
    }

    /// <summary>Sees to it that the tables which the modules depend on, and the texts which they name, are among the data files.</summary>
    /// <exception cref="ContentException">Some are not.</exception>
    public static void CheckReferences(IEnumerable<string> assemblyFiles, IEnumerable<(string Path, byte[] Content)> data)
    {
        // Throws on a path that occurs twice. The table of the first language must be among the
        // files; its keys serve for all, since every text has both wordings.
        Dictionary<string, byte[]> files = data.ToDictionary();
        Dictionary<string, string> texts = [];
        TextParser.Parse(Encoding.UTF8.GetString(files[TextFolder.TablePath(TextFolder.Languages[0])]), ref texts);

        var mistakes = new MistakeList();
        HashSet<string> families = [.. texts.Keys.Select(FamilyOf)];
        foreach (ScriptModule module in assemblyFiles.Select(ScriptModule.Read))
        {
            families.Add(module.Name);
            foreach (var (prefix, table) in module.Metadata["Depends"].Select(Split))
            {
                if (prefix == CONF_PREFIX && !files.ContainsKey(Tables.PathOf(table)))
                    mistakes.Add(new($"the module {module.Name} needs the table {table}, which has no rows"));
            }
            // A string passed to GetText must be a key whatever its form; any other is reported
            // only if it looks like one. With a text "Shop.Title", a stray "Shop.Titel" is
            // reported, but "System.Int32" is not unless "System" is a family.
            foreach (var text in module.Strings.Where(text => !IsText(text.Value) && (text.IsTextKey || LooksLikeKey(text.Value))))
                mistakes.Add(new($"there is no text \"{text.Value}\"", text.Line.File, text.Line.Line));
        }
        mistakes.ThrowIfAny();

        // Some code puts a number behind a key.
        bool IsText(string key) => texts.ContainsKey(key) || texts.ContainsKey($"{key}0") || texts.ContainsKey($"{key}1");

        // A misspelt key still begins as others do, or with its module's name.
        bool LooksLikeKey(string value) => KeyForm.IsMatch(value) && families.Contains(FamilyOf(value));
    }

    /// <summary>
    /// "Shop.Buy.Title" gives "Shop"; a key without a dot is its own family.
    /// </summary>
    private static string FamilyOf(string key) => key.Split('.')[0];

    private static XElement Describe(ScriptModule module, string[] ids)
    {
        string[] depends = [.. Depends(module, ids)];
        string[] postActions = [.. module.Metadata["PostAction"]];
        // Dependencies are searched before post actions, and only the first wrong entry is told.
        string? wrong = Array.Find(depends, entry => !IsDependency(entry, ids)) ?? Array.Find(postActions, entry => !IsPreload(entry, ids));
        if (wrong != null)
            throw new ContentException($"the module {module.Name} asks for \"{wrong}\", which names no known plugin or kind of entry");

        return new XElement(
            "Plugin",
            new XAttribute("Id", module.Name),
            new XAttribute("Name", module.Name),
            new XAttribute("Version", "1"),
            new XElement(
                "Runtime", new XAttribute("RtFile", $"{module.Name}:{module.RootClass}"), new XAttribute("RootClass", module.RootClass)),
            new XElement("Depends", depends.Select(entry => new XElement("Depend", new XAttribute("Name", entry)))),
            new XElement("PostActions", postActions.Select(entry => new XElement("PostAction", new XAttribute("Name", entry)))));
    }

    /// <summary>
    /// Intersect drops references to assemblies that are not packed modules and keeps the order of
    /// ids. Union then appends the entries from the metadata, and one that repeats a reference
    /// appears once.
    /// </summary>
    private static IEnumerable<string> Depends(ScriptModule module, string[] ids) =>
        ids.Intersect(module.Uses).Select(id => PLUGIN_PREFIX + id).Union(module.Metadata["Depends"]);

    /// <summary>
    /// Table and warm-up entries pass on their prefix alone; a plugin must be among the packed ids.
    /// </summary>
    private static bool IsDependency(string entry, string[] ids) => Split(entry) switch
    {
        (CONF_PREFIX or WARMUP_CLASS_PREFIX, _) => true,
        (PLUGIN_PREFIX, string id) => ids.Contains(id),
        _ => false,
    };

    /// <summary>
    /// Several plugins may be named with ";" between them, and each must be known. A trailing ";"
    /// leaves an empty name, which fails.
    /// </summary>
    private static bool IsPreload(string entry, string[] ids) =>
        Split(entry) is (PRELOAD_PLUGIN_PREFIX, string named) && named.Split(';').All(ids.Contains);

    /// <summary>
    /// The prefix keeps its colon, and only the first colon counts: "a:b:c" gives "a:" and "b:c".
    /// Without a colon, IndexOf gives -1, start is 0, and the prefix is empty.
    /// </summary>
    private static (string Prefix, string Value) Split(string entry)
    {
        int start = entry.IndexOf(':') + 1;
        return (entry[..start], entry[start..]);
    }
}
