/*
 * Parses the XML text of one plugin list into plugin nodes and meta values, and answers lookups in
 * them. ParseConfig walks the sections under the root: Meta entries become name and value pairs,
 * and children of Plugins go through AddPluginConf and AddEntry. A missing attribute raises an
 * XmlException in Required, which ParseConfig logs and turns into false. GPluginConfigManager asks
 * only lists whose ConfParseSucceed is set.
 */
using System.Xml;

namespace glib;

/// <summary>One plugin list. Where an id or a meta name occurs twice, the first counts.</summary>
public sealed class GPluginConfig(string rawFileName, string url, string retrieverType)
{
    private readonly List<GPluginNode> _pluginNodes = [];
    private readonly List<KeyValuePair<string, string>> _metaValues = [];
    private XmlDocument? _xmlDocument;

    /// <summary>The name from which the key of an enciphered list is made.</summary>
    public string RawFileName { get; } = rawFileName;

    /// <summary>A version path.</summary>
    public string Url { get; } = url;

    public string RetrieverType { get; } = retrieverType;

    /// <summary>
    /// Set only when a parse reaches its end. Entries added before a failure stay in the fields, so
    /// this flag decides whether they count.
    /// </summary>
    public bool ConfParseSucceed { get; set; }

    /// <summary>Adds what the text describes. One faulty plugin fails the whole list.</summary>
    public bool ParseConfig(string confText)
    {
        try
        {
            // With DTDs prohibited, a DOCTYPE raises an XmlException and fails the list.
            using var reader = XmlReader.Create(new StringReader(confText), new() { DtdProcessing = DtdProcessing.Prohibit });
            _xmlDocument = new XmlDocument();
            _xmlDocument.Load(reader);
            foreach (XmlNode section in _xmlDocument.DocumentElement!)
            {
                // All stops at the first child that is no element, so a comment directly under
                // Plugins fails the list.
                if (section.Name == "Meta")
                    AddMetaValues(section);
                else if (section.Name == "Plugins" && !section.Cast<XmlNode>().All(AddPluginConf))
                    return false;
            }
        }
        catch (XmlException fault)
        {
            Log.Error($"{RawFileName}: {fault.Message}");
            return false;
        }

        ConfParseSucceed = true;
        return true;
    }

    /// <summary>False for what is no element, a comment too.</summary>
    /// <exception cref="XmlException">An attribute is missing.</exception>
    public bool AddPluginConf(XmlNode? node)
    {
        if (node?.Attributes == null)
            return false;

        var plugin = new GPluginNode { Id = Required(node, "Id"), Name = Required(node, "Name"), Version = Required(node, "Version") };
        foreach (XmlNode part in node)
        {
            // Without a Runtime part RtFile stays null, and the plugin loads without code.
            if (part.Name == "Runtime")
                (plugin.Runtime.RtFile, plugin.Runtime.RootClass) = (Required(part, "RtFile"), Required(part, "RootClass"));
            foreach (XmlNode entry in part)
                AddEntry(plugin, part.Name, entry);
        }

        // Added last, so that a plugin with a missing attribute never enters the list.
        _pluginNodes.Add(plugin);
        return true;
    }

    public GPluginNode? FindPluginNode(string? pluginId) => _pluginNodes.Find(plugin => plugin.Id == pluginId);

    /// <summary>Empty when the list has no such entry.</summary>
    public string GetMetaValue(string metaName) => _metaValues.Find(entry => entry.Key == metaName).Value ?? "";

    private void AddMetaValues(XmlNode section)
    {
        foreach (XmlNode entry in section)
        {
            // Entries without a Value are skipped, unlike faulty plugins. <StartUpPlugin
            // Value="x"/> is stored as StartUpPlugin with x.
            if (entry.Attributes?["Value"] is { } value)
                _metaValues.Add(new(entry.Name, value.Value));
        }
    }

    private static void AddEntry(GPluginNode plugin, string list, XmlNode entry)
    {
        // Parts with other names, Runtime among them, add nothing here.
        switch (list)
        {
            case "Services":
                plugin.AddService(Required(entry, "Name"), Required(entry, "Script"));
                break;
            case "Depends":
                plugin.AddDepend(Required(entry, "Name"));
                break;
            case "PostActions":
                plugin.AddPostAction(Required(entry, "Name"));
                break;
            case "Resources":
                plugin.AddResource(Required(entry, "Id"), Required(entry, "Type"));
                break;
        }
    }

    /// <summary>
    /// Only an absent attribute raises; an empty one passes as the empty text.
    /// </summary>
    private static string Required(XmlNode node, string attribute) =>
        node.Attributes?[attribute]?.Value ?? throw new XmlException($"<{node.Name}> lacks the attribute \"{attribute}\".");
}
