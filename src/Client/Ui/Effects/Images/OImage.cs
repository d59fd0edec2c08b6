using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>The image of the game's screens. Where <see cref="AlphaSplitSettings"/> allow it, its alpha may be a second texture.</summary>
public class OImage : Image
{
    [Authored]
    private StencilMask? _mask;

    /// <summary>The atlas that the sprite belongs to, for images whose alpha texture is found later.</summary>
    [Authored("_atlasTag")]
    public string? AtlasTag { get; set; }

    /// <summary>The alpha of the sprite's atlas, where the sprite does not bring it along.</summary>
    [Authored("_alphaTexture")]
    public Texture? SeparateAlpha
    {
        get;
        set
        {
            field = value;
            MarkMaterial();
        }
    }

    /// <summary>Whether creation replaces an assigned material by a copy of its own.</summary>
    [Authored("_matNewInst")]
    public bool CopiesMaterial { get; set; }

    /// <summary>Unlike <see cref="Image.Sprite"/>, it also looks up the alpha texture of the new sprite.</summary>
    public Sprite? sprite
    {
        get => Sprite;
        set
        {
            Sprite = value;
            if (value != null && AlphaSplitSettings.AllowAlphaSplitForCurrentPlatform())
                LookUpAlpha();
        }
    }

    public Material? material
    {
        get
        {
            if (AssignedMaterial is null)
                AutoSetAlphaTexture();
            return base.Material;
        }
        set => base.Material = value;
    }

    public override Material? Material { get => material; set => material = value; }

    protected override Texture? AlphaTexture => IsAlphaSplitSupported() ? base.AlphaTexture ?? SeparateAlpha.OrNull() : null;

    public override void Created()
    {
        if (CopiesMaterial && AssignedMaterial is { } shared)
            Material = new Material(shared);
    }

    public override void Destroying()
    {
        OverrideSprite = null;
        Sprite = null;
        SeparateAlpha = null;
        _mask = null;
        AtlasTag = null;
    }

    public static void AddCommonAlphaTexture(Image? holder)
    {
        if (AlphaOf(holder) is { } alpha)
            OImageAlphaSpriteHolder.AddAlphaTextureByName(alpha.Name.Replace(".png", ""), alpha);
    }

    public static void RemoveCommonAlphaTexture(Image? holder) => OImageAlphaSpriteHolder.RemoveAlphaTexture(AlphaOf(holder));

    public static void CheckAndAutoSetAlphaTextureStatic(Image? image) => (image as OImage)?.AutoSetAlphaTexture();

    /// <summary>Only remembers it: the engine finds masks as it draws.</summary>
    public void SetMask(StencilMask? mask) => _mask = mask;

    public void UpdateMask() => SetMask(this.Get<StencilMask>());

    public void DuplicateAlphaTextureTo(Image? target)
    {
        if (target is OImage image && SeparateAlpha != null)
            image.SeparateAlpha = SeparateAlpha;
    }

    public bool IsAlphaSplitSupported() => AlphaSplitSettings.AllowAlphaSplitForCurrentPlatform() && ActiveSprite is { IsPacked: true };

    /// <summary>Looks the alpha texture up, if one could be used and there is none yet.</summary>
    public void AutoSetAlphaTexture()
    {
        if (IsAlphaSplitSupported() && AlphaTexture is null)
            LookUpAlpha();
    }

    private static Texture? AlphaOf(Image? holder) => holder != null ? (holder as OImage)?.SeparateAlpha : null;

    private void LookUpAlpha()
    {
        if (OImageAlphaSpriteHolder.GetAlphaTexture(ActiveSprite?.Texture.Name) is { } alpha)
            SeparateAlpha = alpha;
    }
}
