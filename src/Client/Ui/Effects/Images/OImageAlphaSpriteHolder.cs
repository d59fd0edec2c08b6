/*
 * Keeps one static table of alpha textures, filled from an asset or one by one and asked by atlas
 * name. Adding and removing cut "_alpha" from the name but a lookup does not, so callers ask with
 * the bare atlas name. A reset of the game loop empties the table.
 */
using Engine;
using Engine.Assets;
using Engine.Graphics;

/// <summary>The alpha textures of atlases by atlas name: that of "N" is named "N_alpha". As an asset, a list of such textures.</summary>
public sealed class OImageAlphaSpriteHolder : DataAsset
{
    private static readonly Dictionary<string, Texture> _commonAlphaTextureHolderDic = [];

    public List<Texture?> _listCommonAlphaTextures = [];

    static OImageAlphaSpriteHolder() => GameLoop.Resetting += Clear;

    public static void Initialize(OImageAlphaSpriteHolder instance)
    {
        foreach (Texture texture in instance._listCommonAlphaTextures.OfType<Texture>())
            AddAlphaTextureByName(texture.Name.Replace(".png", ""), texture);
    }

    public static void AddAlphaTextureByName(string name, Texture? texture)
    {
        if (texture != null)
            _commonAlphaTextureHolderDic[AtlasOf(name)] = texture;
    }

    public static void AddAlphaTexture(Texture? texture) => AddAlphaTextureByName(texture?.Name ?? "", texture);

    public static Texture? GetAlphaTexture(string? atlasName) =>
        atlasName is null ? null : _commonAlphaTextureHolderDic.GetValueOrDefault(atlasName).OrNull();

    public static void RemoveAlphaTexture(Texture? texture)
    {
        // A ".png" stays in the key when AddAlphaTexture adds a texture but not when Initialize
        // does, so both keys are tried: "Bag_alpha.png" is sought as "Bag.png", then as "Bag".
        if (texture != null && !_commonAlphaTextureHolderDic.Remove(AtlasOf(texture.Name)))
            _commonAlphaTextureHolderDic.Remove(AtlasOf(texture.Name.Replace(".png", "")));
    }

    public static void Clear() => _commonAlphaTextureHolderDic.Clear();

    private static string AtlasOf(string textureName) => textureName.Replace("_alpha", "");
}
