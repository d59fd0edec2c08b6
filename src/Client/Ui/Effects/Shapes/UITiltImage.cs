using Engine;
using Engine.Graphics;
using Engine.UI;

/// <summary>Slants the image beside it by moving its top or its bottom edge to the right.</summary>
public sealed class UITiltImage : MeshEffect
{
    /// <summary>In radians.</summary>
    [Authored]
    internal float _TiltAngle { get; set => SetShape(ref field, value); }

    [Authored]
    internal bool _Top { get; set => SetShape(ref field, value); } = true;

    /// <summary>Only the top left or the bottom right corner moves.</summary>
    [Authored]
    internal bool _SingleCorner { get; set => SetShape(ref field, value); }

    /// <summary>The two corners move against each other, which makes a trapezium that is narrow at the top.</summary>
    [Authored]
    internal bool _Symmetry { get; set => SetShape(ref field, value); }

    public override void Modify(MeshBuilder mesh) => ModifyMesh(mesh);

    public void ModifyMesh(MeshBuilder mesh)
    {
        if (IsLive)
            Triangles.Reshape(mesh, this, static (tilt, corners) => tilt.Slant(corners));
    }

    /// <summary>A quad's first triangle runs up and holds its top edge; the second runs down and holds the bottom edge.</summary>
    private void Slant(Span<UiVertex> corners)
    {
        float rise = corners[2].Position.Y - corners[0].Position.Y;
        float shift = Math.Abs(rise) * MathF.Tan(_TiltAngle);
        float shiftOfOtherCorner = _SingleCorner ? 0 : _Symmetry ? -shift : shift;
        bool holdsMovingEdge = (rise > 0) == _Top;
        if (holdsMovingEdge)
        {
            corners[1].Position.X += shift;
            corners[2].Position.X += shiftOfOtherCorner;
        }
        else
        {
            corners[0].Position.X += shiftOfOtherCorner;
        }
    }
}
