/*
 * Listens to static gesture events while enabled: a tap copies the lantern onto the map, a
 * one-finger drag moves the map, and a pinch has its factor written down. Taps and drags count by
 * where the finger first touched, so a drag may leave the pad and go on. The frame step then
 * limits the map's position, whether a drag or a tween has moved it.
 */
using Engine.Input;

/// <summary>Moves a map with the gestures that begin on its pad, and hangs a lantern where it is tapped.</summary>
public sealed class GesturesDemo : ScriptComponent
{
    public RectTransform Pad = null!, Map = null!;
    public SceneObject Lantern = null!;
    public Text Last = null!;

    private Engine.Graphics.Camera? Camera => Last.Canvas!.PointerCamera;

    public override void OnEnabled()
    {
        Gestures.FingerTap += Tap;
        Gestures.OneFingerDrag += Drag;
        Gestures.Pinch += Pinch;
    }

    public override void OnDisabled()
    {
        Gestures.FingerTap -= Tap;
        Gestures.OneFingerDrag -= Drag;
        Gestures.Pinch -= Pinch;
    }

    public override void OnFrame()
    {
        // Half of what the scaled map overhangs: 1000 wide at scale 1.2 over a pad of 800 leaves
        // 200 to either side. A smaller map gets zero and stays at the centre.
        var slack = Vector2.Max(Vector2.Zero, (Map.Rect.Size * Map.LocalScale.X - Pad.Rect.Size) / 2);
        Map.AnchoredPosition = Vector2.Clamp(Map.AnchoredPosition, -slack, slack);
    }

    public void Recenter()
    {
        Map.TweenAnchoredPosition(Vector2.Zero, 0.4f);
        Map.TweenScale(1, 0.4f);
    }

    private void Tap(Finger finger)
    {
        if (!BeganOnPad(finger) || !Map.TryScreenToLocal(finger.Position, Camera, out var point))
            return;

        var lantern = Copy(Lantern, Map).Transform;
        lantern.Owner.Active = true;
        lantern.LocalPosition = new Vector3(point, 0);
        lantern.LocalScale = Vector3.UnitZ;
        lantern.TweenScale(0.8f, 0.45f).Ease(Ease.OutBack);
        Last.Content = $"Tap at {point.X:0}, {point.Y:0}";
    }

    private void Drag(Vector2 pixels)
    {
        if (!BeganOnPad(Gestures.Fingers[0]))
            return;

        // Screen pixels become canvas units: at a scale factor of 2, a drag of 10 pixels moves the
        // map by 5.
        Map.AnchoredPosition += pixels / Last.Canvas!.ScaleFactor;
        Last.Content = $"Drag by {pixels.X:0}, {pixels.Y:0}";
    }

    private void Pinch(float factor) => Last.Content = $"Pinch by {factor:0.00}";

    private bool BeganOnPad(Finger finger) => Pad.ContainsScreenPoint(finger.Start, Camera, out _);
}
