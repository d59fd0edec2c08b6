/*
 * Wraps the bytes that the inherited Decode reads in a TextFile, uninterpreted, and writes the
 * same bytes back.
 */
namespace Engine.Assets;

/// <summary>Any bytes, as a <see cref="TextFile"/>.</summary>
internal sealed class TextKind() : AssetKind(KindName, typeof(TextFile), ".txt")
{
    public const string KindName = "text";

    public override EngineObject Create(AssetFile file, object decoded) => new TextFile((byte[])decoded);

    internal override byte[] Write(EngineObject asset, FieldWriter writer) => ((TextFile)asset).Bytes;
}
