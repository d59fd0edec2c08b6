/*
 * Splits the text of a shader into settings and GLSL, and puts the GLSL together again as two
 * programs. The constructor does all the parsing: lines that start with "@" go to TrySteer, which
 * stores a setting or switches the current section, and other lines are added to that section. A
 * line that TrySteer refuses ends in a FormatException. Afterwards VertexProgram and
 * FragmentProgram build their text on each call from the stored sections, the property
 * declarations and the built-in GLSL.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

namespace Engine.Graphics;

/// <summary>
/// A shader file taken apart: what its "@" lines say, and the GLSL of its two programs. Shaders/README.md tells the format.
/// </summary>
internal sealed partial class ShaderSource
{
    public const int DefaultQueue = 3000;
    /// <summary>
    /// Material.KeywordBits gives each keyword one bit of an int, so this must not go above 32.
    /// </summary>
    private const int MaxKeywords = 16;

    // With the main texture, as many as every graphics card has units for.
    private const int MaxTextures = 15;

    private readonly StringBuilder _shared = new(), _vertex = new(), _fragment = new();
    /// <summary>
    /// Where GLSL lines go at the moment: one of the three builders above.
    /// </summary>
    private StringBuilder _section;

    /// <exception cref="FormatException">With file and line.</exception>
    public ShaderSource(string text, string file)
    {
        (Text, File) = (text, file);
        _section = _shared;
        int number = 0;
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            number++;
            // The #line directive makes the GLSL compiler report errors by the line of the shader
            // file, although the assembled program has other text in front. Only an "@" in the
            // first column steers; an indented one is passed on as GLSL.
            if (!line.StartsWith('@'))
                _section.Append(CultureInfo.InvariantCulture, $"#line {number}\n{line}\n");
            else if (!TrySteer(line.ToString()))
                throw new FormatException($"{file}({number}): cannot make sense of '{line}'.");
        }
        if (Name.Length == 0 || _fragment.Length == 0 || _vertex.Length == 0 && !IncludesUi)
            throw new FormatException($"{file}: a shader needs @shader, @fragment, and @vertex or @include ui.");

        // Searches the whole text, so a name that stands only in a GLSL comment counts too.
        ReadsExtras = ExtraInputs().IsMatch(text);
        SharesTextures &= Uniforms.All(property => property.Kind != PropertyKind.Texture);
    }

    public string Text { get; }

    public string File { get; }
    public string Name { get; private set; } = "";
    public List<ShaderProperty> Properties { get; } = [];
    public List<string> Keywords { get; } = [];
    public Dictionary<string, string> Tags { get; } = [];
    public BlendMode Blend { get; private set; }
    public bool IncludesUi { get; private set; }
    public bool UsesDepth { get; private set; }
    public bool CullsBackFaces { get; private set; }
    public int Queue { get; private set; } = DefaultQueue;

    /// <summary>Whether the vertices must bring uv1 to uv3, normal and tangent.</summary>
    public bool ReadsExtras { get; }

    /// <summary>The properties that are declared for the shader, which are all but the main texture.</summary>
    public IEnumerable<ShaderProperty> Uniforms => Properties.Where(property => property.Id != PropertyId.MainTexture);

    /// <summary>Whether one draw call may use several main textures; the shader then reads them through mainTexel() alone.</summary>
    public bool SharesTextures { get; private set; }

    /// <summary>
    /// Null when the shader does not declare the property; of two with the same name the first
    /// wins.
    /// </summary>
    public ShaderProperty? Find(PropertyId id)
    {
        foreach (var property in Properties)
        {
            if (property.Id == id)
                return property;
        }
        return null;
    }

    /// <summary>
    /// VERTEX is defined here alone, so shared GLSL can tell which program it is in.
    /// </summary>
    public string VertexProgram(string defines) =>
        Assemble(defines + "#define VERTEX\n", _vertex.Length > 0 ? _vertex.ToString() : "void main() { passOn(aPosition); }\n");

    public string FragmentProgram(string defines) => Assemble(defines, _fragment.ToString());

    /// <summary>
    /// The order matters: GLSL wants #version first, defines hold only for the text below them, and
    /// names must be declared before the shared lines and the body use them.
    /// </summary>
    private string Assemble(string defines, string body)
    {
        var declarations = Uniforms.Select(property => property.Declaration);
        return $"#version 330 core\n{defines}{Shader.BuiltInText("inputs.glsl")}\n{string.Join('\n', declarations)}\n"
            + $"{(IncludesUi ? Shader.BuiltInText("ui.glsl") : "")}\n{_shared}{body}";
    }

    private bool TrySteer(string line)
    {
        switch (line.Split([' ', '\t', ','], StringSplitOptions.RemoveEmptyEntries))
        {
            case ["@shader", _, ..]:
                Name = line["@shader".Length..].Trim().Trim('"');
                return true;
            case ["@property", var name, var kind, .. var values]:
                return TryAddProperty(name, kind, values);
            case ["@keyword", var keyword] when Keywords.Count < MaxKeywords:
                Keywords.Add(keyword);
                return true;
            case ["@state", .. var words]:
                // One line may set several states: "blend add depth on" makes two pairs. An odd
                // word is left as a chunk of one, which TrySetState refuses.
                return words.Chunk(2).All(TrySetState);
            case ["@tag", var tag, var value]:
                Tags[tag] = value;
                return true;
            case ["@include", "ui"]:
                IncludesUi = true;
                return true;
            case ["@vertex"]:
                _section = _vertex;
                return true;
            case ["@fragment"]:
                _section = _fragment;
                return true;
            default:
                return false;
        }
    }

    private bool TryAddProperty(string name, string kind, string[] values)
    {
        // A colour with some values given fills the rest with 1, so "1 0 0" becomes opaque red (1,
        // 0, 0, 1); without values it is (0, 0, 0, 0).
        var numbers = kind is "color" or "colour" && values.Length > 0 ? Vector4.One : Vector4.Zero;
        for (int i = 0; i < values.Length && kind != "texture"; i++)
        {
            // The test for a fifth value comes first and keeps the index within the vector.
            if (i >= 4 || !float.TryParse(values[i], NumberStyles.Float, CultureInfo.InvariantCulture, out float number))
                return false;
            numbers[i] = number;
        }
        // Null stands for a refusal: an unknown kind, too many textures or a bad length. For
        // "floats" the first number is the length, not a default: "floats 8" declares eight
        // elements, and 0 is refused.
        ShaderProperty? property = kind switch
        {
            "float" => new(name, PropertyKind.Float, numbers),
            "int" => new(name, PropertyKind.Int, numbers),
            "color" or "colour" or "vector" => new(name, PropertyKind.Vector, numbers),
            "texture" when Uniforms.Count(other => other.Kind == PropertyKind.Texture) < MaxTextures => new(name, PropertyKind.Texture),
            "floats" when numbers.X is >= 1 and <= 1024 => new(name, PropertyKind.Floats, Length: (int)numbers.X),
            _ => null,
        };
        if (property is not null)
            Properties.Add(property);
        return property is not null;
    }

    /// <summary>
    /// Words must be in lower case, except for the blend mode, which is matched to BlendMode in any
    /// case.
    /// </summary>
    private bool TrySetState(string[] pair)
    {
        switch (pair)
        {
            case ["blend", var mode] when Enum.TryParse(mode, ignoreCase: true, out BlendMode blend):
                Blend = blend;
                return true;
            case ["depth", "on" or "off"]:
                UsesDepth = pair[1] == "on";
                return true;
            case ["cull", "back" or "off"]:
                CullsBackFaces = pair[1] == "back";
                return true;
            case ["textures", "many" or "one"]:
                SharesTextures = pair[1] == "many";
                return true;
            case ["queue", var number] when int.TryParse(number, CultureInfo.InvariantCulture, out int queue):
                Queue = queue;
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// The word boundaries keep longer names out: aUv1 matches, aUv10 does not.
    /// </summary>
    [GeneratedRegex(@"\b(aUv[123]|aNormal|aTangent)\b")]
    private static partial Regex ExtraInputs();
}
