/*
 * Saves an atlas as a JSON record with one list of its sprites, and builds a new atlas from that
 * list on reading.
 */
using System.Text.Json;
using Engine.Assets;

namespace Engine.Graphics;

/// <summary>A list of sprites.</summary>
internal sealed class AtlasKind() : JsonKind("atlas", typeof(SpriteAtlas))
{
    internal override byte[] Write(EngineObject asset, FieldWriter writer) =>
        writer.File(() => writer.WriteFields("fields", new Content { Sprites = [.. ((SpriteAtlas)asset).Sprites] }));

    /// <summary>
    /// A null list gives an empty atlas, and OfType drops null entries.
    /// </summary>
    protected override EngineObject Read(AssetFile file, JsonElement content) =>
        new SpriteAtlas(file.ReadRecord<Content>(content.Member("fields")).Sprites?.OfType<Sprite>() ?? []);

    [Authored]
    private sealed class Content
    {
        public Sprite?[]? Sprites;
    }
}
