using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Draws an input field's caret, selection and the line under a composition, in the local space of its label.</summary>
internal sealed class FieldMarks : Graphic
{
    private readonly List<(Rect Area, Color Color)> _marks = [];
    private Rect _caret;

    public bool ShowsCaret { get; set => SetShape(ref field, value); }

    public static FieldMarks Over(Text label)
    {
        var rect = (RectTransform)new SceneObject("Caret", typeof(RectTransform)).Transform;
        rect.SetParent(label.Transform, keepWorld: false);
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.SizeDelta = Vector2.Zero;
        rect.Pivot = label.RectTransform.Pivot;
        var marks = rect.Owner.Add<FieldMarks>();
        marks.TakesPointer = false;
        return marks;
    }

    /// <summary>Drops all marks and moves the caret.</summary>
    public void Reset(Rect caret, Color color)
    {
        _marks.Clear();
        (_caret, Color) = (caret, color);
        MarkVertices();
    }

    public void Add(Rect area, Color color) => _marks.Add((area, color));

    public Rect CaretOnScreen() => Rect.FromCorners(ToScreen(_caret.Min), ToScreen(_caret.Max + Vector2.UnitX));

    public override void FillMesh(MeshBuilder mesh)
    {
        foreach ((Rect area, Color color) in _marks)
            mesh.AddQuad(area.Min, area.Max, color, Vector2.Zero, Vector2.One);
        if (!ShowsCaret)
            return;

        // A whole number of pixels, or the caret would change its width as it moves.
        float scale = Canvas?.ScaleFactor ?? 1;
        var half = new Vector2(Math.Max(1, MathF.Round(1.5f * scale)) / scale / 2, 0);
        mesh.AddQuad(_caret.Min - half, _caret.Max + half, Color, Vector2.Zero, Vector2.One);
    }

    private Vector2 ToScreen(Vector2 local)
    {
        Vector3 world = Transform.PointToWorld(local.To3D());
        return (Canvas?.PointerCamera?.WorldToScreen(world) ?? world).To2D();
    }
}
