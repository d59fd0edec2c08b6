/*
 * Turns one press of the pointer into one line: a caller sets isok, the press copies the line
 * drawer held by obs, the held pointer adds points, and the release destroys the copy and clears
 * isok. EachFrame drives all three phases, and BeginLine and Extend share _points, which collects
 * the points of the current copy. Without a UI camera the copy is made but gets no points.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;

/// <summary>Draws a line after the pointer while it is held, once for each time that <see cref="isok"/> is set.</summary>
public sealed class LineMask : Component
{
    private const float Width = 0.1f;
    private const float Distance = 15;

    /// <summary>Holds the line drawer that is copied.</summary>
    public SceneObject? obs;
    public Material? material;
    public bool isok;

    private readonly List<Vector3> _points = [];
    private LineDrawer? line;
    private Camera? UICamera;

    public override void FirstFrame() => UICamera = Transform.Parent?.Parent?.FindChild("UI Camera")?.Get<Camera>();

    public override void EachFrame()
    {
        // The start comes before the extension, so the frame of the press can already record the
        // first point.
        if (isok && Pointer.WentDown)
            BeginLine();
        if (isok && Pointer.IsDown && line != null && UICamera != null)
            Extend(line, UICamera.ScreenToWorld(Pointer.Position.To3D(Distance)));
        if (Pointer.WentUp)
        {
            Destroy(line?.Owner);
            isok = false;
        }
    }

    private void BeginLine()
    {
        if (obs == null || obs.Get<LineDrawer>() is null)
            return;

        Destroy(line?.Owner);
        SceneObject clone = Copy(obs, Transform);
        clone.Transform.LocalPosition = Vector3.Zero;
        clone.Transform.LocalRotation = Quaternion.Identity;
        line = clone.Get<LineDrawer>()!;
        line.StartWidth = Width;
        line.EndWidth = Width;
        if (material != null)
            line.SharedMaterial = material;
        // The list outlives each copy, so without this the new line would begin with the points of
        // the last one.
        _points.Clear();
    }

    private void Extend(LineDrawer drawer, Vector3 inWorld)
    {
        // A band has no direction between two equal points.
        Vector3 point = drawer.Transform.PointToLocal(inWorld);
        if (_points.Count > 0 && _points[^1] == point)
            return;

        _points.Add(point);
        drawer.Points = CollectionsMarshal.AsSpan(_points);
    }
}
