using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;
using Engine.UI;

/// <summary>Reports a tap on the collider of its own object, as the main camera sees it.</summary>
public sealed class RaycastHelper : Component
{
    private const float Reach = 100;

    public Action? OnClick { get; set; }

    /// <summary>Whether a collider on the layer "UI" shields it.</summary>
    [Authored("_blockByUI")]
    public bool IsBlockedByUi { get; set; }

    /// <summary>Whether any graphic that takes the pointer shields it.</summary>
    [Authored("_blockByAll")]
    public bool IsBlockedByAll { get; set; }

    public override void Enabled() => Gestures.FingerTap += OnFingerTap;

    public override void Disabled() => Gestures.FingerTap -= OnFingerTap;

    public override void Destroying() => OnClick = null;

    private static SceneObject? FirstHit(Camera? camera, Vector2 point, float reach) =>
        camera != null && Picking.Along(camera.RayThrough(point), reach) is [var hit, ..] ? hit.Object : null;

    private static bool IsRasyCastOnUI(Vector2 point) => FirstHit(Global.uiCamera, point, float.MaxValue)?.LayerName == "UI";

    private static bool IsRasyCastOnUIAll() => UiHits.Top(Pointer.Position) is not null;

    private void OnFingerTap(Finger finger)
    {
        bool isShielded = (IsBlockedByUi && IsRasyCastOnUI(finger.Position)) || (IsBlockedByAll && IsRasyCastOnUIAll());
        if (!isShielded && FirstHit(Global.Camera, finger.Position, Reach) == Owner)
            OnClick?.Invoke();
    }
}
