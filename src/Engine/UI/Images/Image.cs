using System.Numerics;
using Engine.Graphics;

namespace Engine.UI;

/// <summary>Draws a sprite; without one, a plain rectangle of its colour.</summary>
public partial class Image : Graphic, IPreferredSize
{
    private const float UsualPixelsPerUnit = 100;

    /// <summary>The default for sprites whose alpha lies in a texture of its own. Shared by all, so it ignores every write.</summary>
    public static Material SplitAlphaMaterial => Material.SplitAlpha;

    [Authored]
    public Sprite? Sprite { get; set => SetSprite(ref field, value); }

    /// <summary>Shown in place of <see cref="Sprite"/> while it is set, as for a pressed button.</summary>
    public Sprite? OverrideSprite { get; set => SetSprite(ref field, value); }

    public Sprite? ActiveSprite => OverrideSprite.OrNull() ?? Sprite.OrNull();

    [Authored]
    public ImageType Type { get; set => SetShape(ref field, value); }

    /// <summary>Whether a sliced or tiled image draws what lies inside its borders.</summary>
    [Authored]
    public bool FillCenter { get; set => SetShape(ref field, value); } = true;

    /// <summary>Whether a simple or filled image shrinks about its pivot to the proportions of its sprite.</summary>
    [Authored]
    public bool KeepAspect { get; set => SetShape(ref field, value); }

    [Authored]
    public FillMethod FillMethod { get; set => SetShape(ref field, value); } = FillMethod.Radial360;

    /// <summary>Where the filling begins; see <see cref="UI.FillMethod"/>.</summary>
    [Authored]
    public int FillOrigin { get; set => SetShape(ref field, value); }

    /// <summary>From 0 to 1.</summary>
    [Authored]
    public float FillAmount { get; set => SetShape(ref field, value > 0 ? Math.Min(value, 1) : 0); } = 1;

    [Authored]
    public bool FillClockwise { get; set => SetShape(ref field, value); } = true;

    /// <summary>Pointers pass through where the sprite's alpha is below this. It needs a readable texture.</summary>
    [Authored]
    public float AlphaHitThreshold { get; set; }

    /// <summary>Pixels of the sprite for each unit of the canvas.</summary>
    public float PixelsPerUnit => (ActiveSprite?.PixelsPerUnit ?? UsualPixelsPerUnit) / UsualPixelsPerUnit;

    /// <summary>The size at which the sprite is neither stretched nor shrunk; zero without one.</summary>
    public Vector2 NativeSize => (ActiveSprite?.Rect.Size ?? default) / PixelsPerUnit;

    public virtual float PreferredWidth => NativeSize.X;

    public virtual float PreferredHeight => NativeSize.Y;

    public bool HasBorder => ActiveSprite is { } sprite && sprite.Border != Vector4.Zero;

    public override Material? Material
    {
        get => AssignedMaterial ?? (AlphaTexture is null ? DefaultMaterial : SplitAlphaMaterial);
        set => base.Material = value;
    }

    public override Texture MainTexture => ActiveSprite?.Texture ?? base.MainTexture;

    protected override Texture? AlphaTexture => ActiveSprite?.AlphaTexture;

    public virtual void SetNativeSize()
    {
        if (ActiveSprite is not null)
            (RectTransform.AnchorMax, RectTransform.SizeDelta) = (RectTransform.AnchorMin, NativeSize);
    }

    public override void FillMesh(MeshBuilder mesh)
    {
        mesh.Clear();
        Sprite? sprite = ActiveSprite;
        if (Type == ImageType.Filled && FillAmount < 1)
            AddFilled(mesh, SimpleEdges(sprite), sprite?.OuterUv ?? new Vector4(0, 0, 1, 1));
        else if (sprite is null)
            base.FillMesh(mesh);
        else if (IsGrid)
            AddGrid(mesh, sprite);
        else
            mesh.AddQuad(SimpleEdges(sprite), Color, sprite.OuterUv);
    }

    protected override bool CoversLocal(Vector2 point)
    {
        if (AlphaHitThreshold <= 0 || ActiveSprite is not { } sprite
            || (sprite.AlphaTexture ?? sprite.Texture) is not { IsReadable: true } texture)
            return true;

        (Axis x, Axis y) = IsGrid ? GridOf(sprite) : Axis.Stretched(SimpleEdges(sprite), sprite.OuterUv);
        if (x.UvAt(point.X) is not { } u || y.UvAt(point.Y) is not { } v)
            return false;
        Color color = texture.SampleBilinear(u, v);
        return (sprite.AlphaTexture is null ? color.A : color.R) >= AlphaHitThreshold;
    }

    private void SetSprite(ref Sprite? place, Sprite? value)
    {
        Vector2 sizeBefore = NativeSize;
        if (!SetShape(ref place, value))
            return;
        MarkMaterial();
        if (NativeSize != sizeBefore)
            MarkLayout();
    }
}
