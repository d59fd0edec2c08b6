using System.Collections.Concurrent;
using System.Reflection;
using System.Text;

namespace Engine.Graphics;

/// <summary>A pair of programs for the graphics card, found by name. Shaders/README.md tells how to write one.</summary>
public sealed class Shader : EngineObject
{
    private static readonly ConcurrentDictionary<string, int> Ids = [];
    private static readonly ConcurrentDictionary<int, string> NamesById = [];
    private static readonly ConcurrentDictionary<string, Shader> Known = [];

    static Shader()
    {
        RegisterAll(typeof(Shader).Assembly);
        Default = Known["UI/Default"];
        SplitAlpha = Known["UI/SplitAlpha"];
        Band = Known["UI/Band"];
    }

    private Shader(ShaderSource source)
    {
        Source = source;
        Name = source.Name;
    }

    /// <summary>"UI/Default": texture times vertex colour times "_Color".</summary>
    public static Shader Default { get; }

    /// <summary>"UI/SplitAlpha": the same, with the alpha taken from the red of "_AlphaTex".</summary>
    public static Shader SplitAlpha { get; }

    /// <summary>"UI/Band": vertex colour with soft edges, for the mesh of lines and trails alone.</summary>
    internal static Shader Band { get; }

    internal static Dictionary<PropertyId, Texture?> Globals { get; } = [];

    internal ShaderSource Source { get; }

    /// <summary>Every shader that declares a texture of that name gets this one, unless its material has its own.</summary>
    public static void SetGlobalTexture(PropertyId name, Texture? texture) => Globals[name] = texture;

    public static Texture? GetGlobalTexture(PropertyId name) => Globals.GetValueOrDefault(name);

    /// <summary>The shader of that name; null when there is no such shader or it does not compile.</summary>
    public static Shader? Find(string name) => Registered(name) is { } shader && Picture.CanDrawWith(shader) ? shader : null;

    /// <summary>
    /// Makes the text of a shader file findable, in place of an earlier one of its name. Logs a malformed one and gives null.
    /// </summary>
    public static Shader? Register(string text, string file)
    {
        try
        {
            // A bundle brings its shaders with every load; the programs belong to the source, and so are compiled only once.
            var source = new ShaderSource(text, file);
            ShaderSource? earlier = Known.GetValueOrDefault(source.Name)?.Source;
            return Known[source.Name] = new Shader(earlier?.Text == text && earlier.File == file ? earlier : source);
        }
        catch (FormatException fault)
        {
            GameConsole.Error(fault.Message);
            return null;
        }
    }

    /// <summary>Registers every "*.shader" among the embedded resources of an assembly.</summary>
    public static void RegisterAll(Assembly assembly)
    {
        foreach (string file in assembly.GetManifestResourceNames().Where(name => name.EndsWith(".shader", StringComparison.Ordinal)))
            Register(ReadResource(assembly, file), file);
    }

    /// <summary>The number for a name, the same in every run: FNV-1a over its UTF-8 bytes.</summary>
    public static int IdOf(string name) => Ids.GetOrAdd(name, static name =>
    {
        uint hash = 2166136261;
        foreach (byte part in Encoding.UTF8.GetBytes(name))
            hash = (hash ^ part) * 16777619;
        string first = NamesById.GetOrAdd((int)hash, name);
        if (first != name)
            GameConsole.Error($"The names '{first}' and '{name}' have the same id.");
        return (int)hash;
    });

    internal static Shader? Registered(string name) => Known.GetValueOrDefault(name) is { IsDestroyed: false } shader ? shader : null;

    internal static string NameOf(PropertyId id) =>
        NamesById.GetValueOrDefault(id.Value) ?? throw new InvalidDataException($"the property {id.Value} has no name");

    internal static string BuiltInText(string file) => ReadResource(typeof(Shader).Assembly, "src/Engine/Graphics/Shaders/" + file);

    private static string ReadResource(Assembly assembly, string name)
    {
        using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
        return reader.ReadToEnd();
    }
}
