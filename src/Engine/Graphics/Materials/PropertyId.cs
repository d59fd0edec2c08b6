namespace Engine.Graphics;

/// <summary>Names a property of a material. Pass the name itself, or the number that <see cref="Shader.IdOf"/> gave for it.</summary>
public readonly record struct PropertyId(int Value)
{
    internal static readonly PropertyId Color = "_Color";
    internal static readonly PropertyId MainTexture = "_MainTex";
    internal static readonly PropertyId MainTextureTiling = "_MainTex_ST";
    internal static readonly PropertyId AlphaTexture = "_AlphaTex";

    public static implicit operator PropertyId(int id) => new(id);
    public static implicit operator PropertyId(string name) => new(Shader.IdOf(name));
}
