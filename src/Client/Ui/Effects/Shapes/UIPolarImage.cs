using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Wraps the sprite of the image beside it around its middle: the sprite's width runs clockwise, its height outwards.</summary>
public sealed class UIPolarImage : MeshEffect
{
    [Authored]
    internal bool _useEnginePackMode = true;

    /// <summary>Shifts around and outwards, in shares of the sprite.</summary>
    [Authored]
    internal float _HOffset, _VOffset;

    /// <summary>The share of the circle that shows the sprite; the rest shows the fill colour.</summary>
    [Authored]
    internal float _PolarFillRatio = 1;

    /// <summary>How often the sprite goes into the circle.</summary>
    [Authored]
    internal int _TileAmount = 1;

    [Authored]
    internal Vector4 _ScaleOffset = new(1, 1, 0, 0);

    [Authored]
    internal Color _FillColor;

    public override void Enabled() => RefreshMaterialAndVars();

    public void RefreshMaterialAndVars()
    {
        if (this.Get<Image>() is not { } image)
            return;

        Material? material = UiShaders.NewMaterialOrNone(UiShaders.Polar);
        image.Material = material;
        if (material is null)
            return;

        material.SetAtlasUv(image.Sprite == null ? new Rect(0, 0, 1, 1) : VariantImageUtils.GetSpriteUVs(image.Sprite, _useEnginePackMode));
        material.SetFloat(nameof(_HOffset), _HOffset);
        material.SetFloat(nameof(_VOffset), _VOffset);
        material.SetFloat(nameof(_PolarFillRatio), _PolarFillRatio);
        material.SetFloat(nameof(_TileAmount), _TileAmount);
        material.SetVector(nameof(_ScaleOffset), _ScaleOffset);
        material.SetColor(nameof(_FillColor), _FillColor);
    }

    public void SwitchGrayStatus(bool gray) => Graphic.LiveMaterial()?.WithGrey(gray);

    /// <summary>The material does all the work.</summary>
    public override void Modify(MeshBuilder mesh)
    {
    }
}
