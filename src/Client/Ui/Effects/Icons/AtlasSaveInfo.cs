using Engine.Graphics;
using Engine.Scene;

/// <summary>The sprites and the material of an icon atlas, on the root of its template.</summary>
public sealed class AtlasSaveInfo : Component
{
    public Sprite?[] m_sprites = [];
    public Material? m_mat;

    private readonly Dictionary<string, Sprite> m_spriteMap = [];
    private Material? m_grayMat;

    public override void Destroying()
    {
        m_spriteMap.Clear();
        m_sprites = [];
        m_mat = null;
        m_grayMat = null;
    }

    /// <summary>Makes the sprites findable; of several with one name the last counts.</summary>
    public void CacheSprites()
    {
        foreach (Sprite sprite in m_sprites.OfType<Sprite>())
            m_spriteMap[sprite.Name] = sprite;
    }

    public Sprite? GetSprite(string spriteName) => m_spriteMap.GetValueOrDefault(spriteName);

    public Material? GetAtlasMaterial(AtlasMaterialType type) => type switch
    {
        AtlasMaterialType.eNoneMaterial => null,
        AtlasMaterialType.eGrayMaterial when m_mat != null => m_grayMat ??= GreyCopyOf(m_mat),
        _ => m_mat,
    };

    private static Material GreyCopyOf(Material normal)
    {
        var grey = new Material(normal);
        grey.EnableKeyword(UiShaders.GreyKeyword);
        return grey;
    }
}
