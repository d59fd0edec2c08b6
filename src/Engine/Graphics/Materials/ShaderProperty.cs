/*
 * Describes one property of a shader and writes the GLSL line that declares it.
 */
using System.Numerics;

namespace Engine.Graphics;

internal enum PropertyKind
{
    Float,
    Int,
    Vector,
    Texture,
    Floats,
}

/// <summary>A value that a shader takes from its material.</summary>
internal sealed record ShaderProperty(string Name, PropertyKind Kind, Vector4 Default = default, int Length = 0)
{
    /// <summary>
    /// Hashed once from the name, so lookups compare numbers instead of strings.
    /// </summary>
    public PropertyId Id { get; } = Name;

    /// <summary>
    /// The last case serves Floats: "_Weights" with Length 8 gives "uniform float _Weights[8];".
    /// </summary>
    public string Declaration => Kind switch
    {
        PropertyKind.Float => $"uniform float {Name};",
        PropertyKind.Int => $"uniform int {Name};",
        PropertyKind.Vector => $"uniform vec4 {Name};",
        PropertyKind.Texture => $"uniform sampler2D {Name};",
        _ => $"uniform float {Name}[{Length}];",
    };
}
