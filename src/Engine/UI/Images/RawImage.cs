using System.Numerics;
using Engine.Graphics;

namespace Engine.UI;

/// <summary>Stretches a texture, or a part of it, over its rectangle.</summary>
public class RawImage : Graphic
{
    [Authored]
    public Texture? Texture
    {
        get;
        set
        {
            if (SetShape(ref field, value))
                MarkMaterial();
        }
    }

    /// <summary>The part that shows, in texture coordinates.</summary>
    [Authored]
    public Rect UvRect { get; set => SetShape(ref field, value); } = new(0, 0, 1, 1);

    public override Texture MainTexture => Texture ?? base.MainTexture;

    /// <summary>Makes it one unit large for each pixel that shows.</summary>
    public virtual void SetNativeSize()
    {
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = Vector2.Round(new Vector2(MainTexture.Width, MainTexture.Height) * Vector2.Abs(UvRect.Size));
    }

    public override void FillMesh(MeshBuilder mesh)
    {
        Rect rect = AdjustedRect;
        mesh.Clear();
        mesh.AddQuad(rect.Min, rect.Max, Color, UvRect.Min, UvRect.Max);
    }
}
