/*
 * Loads the text into a document whose root's child elements become the entries; text and comments
 * between them are skipped. Each attribute is its own container, so GetValue returns its text
 * without using the key.
 */
using System.Xml;

namespace glib;

/// <summary>Reads XML: the entries are the root's child elements, their fields the attributes. Document types are refused.</summary>
public sealed class ConfigSystemConfParser_Xml : ConfigParser
{
    private XmlDocument? _xmlDocument;

    public override void Dispose() => _xmlDocument = null;

    public override string GetValue(object? container, string key) => (container as XmlNode)?.InnerText ?? "";

    protected override void Read(string text)
    {
        Dispose();
        // A document type makes Load throw an XmlException, which ParseConf reports as a failed
        // parse.
        using var reader = XmlReader.Create(new StringReader(text), new() { DtdProcessing = DtdProcessing.Prohibit });
        var document = new XmlDocument();
        document.Load(reader);
        _xmlDocument = document;
    }

    protected override IEnumerable<IEnumerable<(string Name, object? Container)>> Entries() =>
        (_xmlDocument?.DocumentElement?.OfType<XmlElement>() ?? [])
        .Select(entry => entry.Attributes.Cast<XmlAttribute>().Select(field => (field.Name, (object?)field)));
}
