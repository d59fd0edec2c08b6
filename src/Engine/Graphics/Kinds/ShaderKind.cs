using Engine.Assets;

namespace Engine.Graphics;

/// <summary>A shader file. Loading it makes it findable by its name.</summary>
internal sealed class ShaderKind() : AssetKind("shader", typeof(Shader), ".shader")
{
    // A wrong shader logs itself, with its line.
    public override EngineObject? Create(AssetFile file, object decoded) =>
        Shader.Register(System.Text.Encoding.UTF8.GetString(TextFile.WithoutByteOrderMark((byte[])decoded)), file.ToString()) is { } shader
            ? Shader.Find(shader.Name)
            : null;
}
