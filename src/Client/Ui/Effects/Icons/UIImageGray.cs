using Engine.Scene;
using Engine.UI;

/// <summary>Gives the icon beside it the grey or the normal material of its atlas, which must bear the name of its texture.</summary>
public sealed class UIImageGray : Component
{
    private bool m_gray;
    private Image? m_cacheImg;

    public Image? Image => m_cacheImg ??= this.Get<Image>();

    /// <summary>Whether the material is to be chosen again at the end of the frame.</summary>
    public bool Dirty { get; set; }

    public bool Gray
    {
        get => m_gray;
        set => (Dirty, m_gray) = (Dirty || value != m_gray, value);
    }

    public override void Created() => Dirty = true;

    public override void LateFrame() => ApplyChange();

    public override void Destroying() => m_cacheImg = null;

    public void ApplyChange()
    {
        if (!Dirty)
            return;
        Dirty = false;
        AtlasMaterialType type = m_gray ? AtlasMaterialType.eGrayMaterial : AtlasMaterialType.eNormalMaterial;
        if (Image != null && Image.ActiveSprite is { } sprite && UISpriteHelper.SetAtlasMaterial(sprite.Texture.Name, type) is { } material)
            Image.Material = material;
    }
}
