using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Keeps a hole around a target in the image beside it, which covers the screen and has the hollow material.</summary>
public sealed class UIFakeMaskImage : MeshEffect
{
    private static readonly PropertyId Hollow = "_HollowTexCenterRadius";

    /// <summary>The hole is as high as the target; else it is a circle as wide as the target.</summary>
    public bool isSquare;

    /// <summary>Added to middle and radii, in shares of the screen.</summary>
    public Vector4 radiusDetla;

    /// <summary>The radii, as shares of the target's size.</summary>
    public float beily = 0.5f;
    public Transform? target;

    private Vector2 _resolution;
    private Vector4 radiusValue;
    private float lastBeily, defaultZ, defaultW;

    public override void Enabled() => InitMaskValue(target);

    public override void EachFrame()
    {
        // The hole is kept in shares of the screen, which a resize makes wrong.
        if (_resolution != Utils.GetResolution())
        {
            InitMaskValue(target);
            lastBeily = float.NaN;
        }
        if (beily == lastBeily)
            return;

        lastBeily = beily;
        Show(radiusValue with { Z = beily * defaultZ, W = beily * defaultW });
    }

    public void InitMaskValue(Transform? target)
    {
        _resolution = Utils.GetResolution();
        if (target == null || target is not RectTransform area)
            return;

        this.target = target;
        Rect rect = area.Rect;
        Vector2 size = Vector2.Abs(OnScreen(area, rect.Max) - OnScreen(area, rect.Min));
        defaultZ = size.X / _resolution.X;
        defaultW = (isSquare ? size.Y : size.X) / _resolution.Y;
        Show(new Vector4(OnScreen(area, Vector2.Zero) / _resolution, defaultZ / 2, defaultW / 2) + radiusDetla);
    }

    /// <summary>The material does all the work.</summary>
    public override void Modify(MeshBuilder mesh)
    {
    }

    private Vector2 OnScreen(Transform area, Vector2 point)
    {
        Vector3 inWorld = area.PointToWorld(point.To3D());
        return (Graphic?.Canvas?.PointerCamera?.WorldToScreen(inWorld) ?? inWorld).To2D();
    }

    private void Show(Vector4 hole)
    {
        radiusValue = hole;
        Graphic.LiveMaterial()?.SetVector(Hollow, hole);
    }
}
