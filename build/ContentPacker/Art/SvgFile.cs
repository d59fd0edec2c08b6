/*
 * Loads an SVG source and cuts standalone documents out of it for drawing. Extract copies an
 * element's children; Copy hands references to Define, which has Open find the owning file and
 * copies the target from there, so the two recurse until nothing undefined is left. Files opened
 * on the way share one dictionary, so a path is loaded once and its ids keep one prefix.
 * WithReferenced stands apart and scans plain text to list the files a drawing depends on.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Velquin.ContentPacker.Art;

/// <summary>An SVG source whose elements may refer to those of other files, as in "url(../paints.svg#brass)".</summary>
internal sealed partial class SvgFile
{
    /// <summary>
    /// Shared by the files reached from one start, keyed by full path. One instance per path
    /// matters to Define, whose set recognises elements by reference.
    /// </summary>
    private readonly Dictionary<string, SvgFile> _opened;
    private readonly Dictionary<string, XElement> _byId = [];
    private readonly string _prefix;

    public SvgFile(string path) : this(System.IO.Path.GetFullPath(path), [])
    {
    }

    private SvgFile(string path, Dictionary<string, SvgFile> opened)
    {
        Path = path;
        Root = Load(path);
        _opened = opened;
        // Counted before this file is entered, so the first file gets "f0-" and the next "f1-",
        // which keeps equal ids of two files apart.
        _prefix = $"f{opened.Count}-";
        opened[path] = this;
        foreach (var element in Root.Descendants())
        {
            if (element.Attribute("id")?.Value is { } id && !_byId.TryAdd(id, element))
                throw Mistake(element, $"the id \"{id}\" is used twice");
        }
    }

    public string Path { get; }

    public XElement Root { get; }

    /// <summary>The file and all that it refers to, directly or not; found without parsing, since every build asks.</summary>
    public static IEnumerable<string> WithReferenced(string path)
    {
        List<string> files = [System.IO.Path.GetFullPath(path)];
        // The list grows while it is walked, hence the index; leaving out files already listed
        // ends the walk when two refer to each other.
        for (int i = 0; i < files.Count; i++)
        {
            string from = files[i];
            var referenced = OtherFile().Matches(File.ReadAllText(from)).Select(match => Beside(from, match.Groups[1].Value));
            // ToList finishes the query before AddRange changes the list it reads. Missing files
            // are dropped here; Define reports them when drawing.
            files.AddRange(referenced.Distinct().Except(files).Where(File.Exists).ToList());
        }
        return files;
    }

    /// <summary>The numbers of an attribute such as a view box; none when it is absent.</summary>
    public static float[] Numbers(XElement element, string attribute) =>
        [.. (element.Attribute(attribute)?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(text => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number)
                ? number
                : throw Mistake(element, $"\"{text}\" in {attribute} is no number"))];

    public static Vector2 Point(XElement element, string attribute) =>
        Numbers(element, attribute) is [var x, var y] ? new Vector2(x, y) : throw Mistake(element, $"{attribute} takes two numbers");

    public static string IdOf(XElement element) => element.Attribute("id")?.Value ?? throw Mistake(element, "this element needs an id");

    /// <summary>
    /// The path comes from the annotation that Load puts on the root, so this needs an element of a
    /// loaded tree, not a copy.
    /// </summary>
    public static ContentException Mistake(XElement element, string message) =>
        new(message, element.AncestorsAndSelf().Last().Annotation<string>(), ((IXmlLineInfo)element).LineNumber);

    /// <summary>A document of its own that draws the children of one element and defines just what they use.</summary>
    public XElement Extract(XElement element)
    {
        var ns = Root.Name.Namespace;
        var definitions = new XElement(ns + "defs");
        // What lies inside the element is drawn in the body already, so references to it need no
        // second copy among the definitions.
        var defined = new HashSet<XElement>(element.Descendants());
        var body = element.Elements().Select(child => Copy(child, definitions, defined)).ToList();
        var inherited = Root.Attributes().Where(attribute => attribute.Name.LocalName.StartsWith("stroke", StringComparison.Ordinal));
        // The group must stay last, because Pixels.Draw sets its transform on the document's last
        // child.
        var document = new XElement(ns + "svg", definitions, new XElement(ns + "g", inherited, body));
        Recolor(document);
        return document;
    }

    /// <summary>Exchanges the colours that the file's "data-recolor" lists in pairs, also in what it uses of other files.</summary>
    private void Recolor(XElement document)
    {
        const StringSplitOptions Tidy = StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries;
        Dictionary<string, string> colors = [];
        foreach (string pair in Root.Attribute("data-recolor")?.Value.Split(',', Tidy) ?? [])
        {
            if (pair.Split(' ', Tidy) is not [var old, var fresh] || !colors.TryAdd(old, fresh))
                throw Mistake(Root, $"\"{pair}\" in data-recolor is no new pair of colours");
        }
        // Whole values are compared, and looked up once, so "red blue, blue red" swaps the two.
        foreach (XAttribute attribute in document.Descendants().Attributes())
            attribute.Value = colors.GetValueOrDefault(attribute.Value, attribute.Value);
    }

    private static XElement Load(string path)
    {
        try
        {
            var root = XElement.Load(path, LoadOptions.SetLineInfo);
            root.AddAnnotation(path);
            return root;
        }
        catch (XmlException malformed)
        {
            throw ContentException.In(path, 0, malformed);
        }
    }

    /// <summary>Copies an element with ids that are unique across files, and adds what it refers to to the definitions.</summary>
    private XElement Copy(XElement source, XElement definitions, HashSet<XElement> defined)
    {
        var copy = new XElement(source.Name);
        foreach (var attribute in source.Attributes())
        {
            string value = attribute.Value;
            // Matching by local name takes in xlink:href too; "url(#brass)" is passed on as
            // "#brass".
            copy.SetAttributeValue(attribute.Name, attribute.Name.LocalName switch
            {
                "id" => _prefix + value,
                "href" => Define(source, value, definitions, defined),
                _ when value.StartsWith("url(", StringComparison.Ordinal) => $"url({Define(source, value[4..^1], definitions, defined)})",
                _ => value,
            });
        }
        copy.Add(source.Elements().Select(child => Copy(child, definitions, defined)).ToList());
        return copy;
    }

    /// <summary>
    /// "#brass" has an empty file part and means this file; "../paints.svg#brass" may come back as
    /// "#f1-brass".
    /// </summary>
    private string Define(XElement user, string reference, XElement definitions, HashSet<XElement> defined)
    {
        if (reference.Split('#') is not [var file, var id] || Open(file) is not { } owner || !owner._byId.TryGetValue(id, out var target))
            throw Mistake(user, $"\"{reference}\" leads nowhere");

        if (!defined.Contains(target))
        {
            // Entered before copying, so that a target referring to itself or back to its user
            // ends the recursion.
            defined.UnionWith(target.DescendantsAndSelf());
            definitions.Add(owner.Copy(target, definitions, defined));
        }
        return $"#{owner._prefix}{id}";
    }

    private SvgFile? Open(string relative)
    {
        string path = relative == "" ? Path : Beside(Path, relative);
        // A new file enters itself into the dictionary; a missing one gives null, which Define
        // reports.
        return _opened.GetValueOrDefault(path) ?? (File.Exists(path) ? new SvgFile(path, _opened) : null);
    }

    private static string Beside(string file, string relative) =>
        System.IO.Path.GetFullPath(relative, System.IO.Path.GetDirectoryName(file)!);

    /// <summary>
    /// From "url(../paints.svg#brass)" this captures "../paints.svg"; "url(#brass)" names no file
    /// and does not match.
    /// </summary>
    [GeneratedRegex(@"[(""]([^()""#]+\.svg)#")]
    private static partial Regex OtherFile();
}
