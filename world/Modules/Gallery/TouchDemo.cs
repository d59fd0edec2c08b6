/*
 * Gives each touch helper of the page a visible answer: a wobble, a flash or a change of colour.
 * OnCreate hooks up the callbacks, while OnFrame polls the helpers that are asked for their state.
 * For as long as the page lives, the global camera is replaced by the UI camera.
 */
using Engine.Graphics;

/// <summary>Shows what each helper of its page has noticed.</summary>
public sealed class TouchDemo : ScriptComponent
{
    private const int RingSide = 256;

    private static readonly Color Inside = Color.FromRgb(0x2F9680), Outside = Color.FromRgb(0x3A5680);

    public GLBegin Pad = null!;
    public Mobilephoneshake Shaken = null!;
    public PointerInChecker Rhomb = null!;
    public Image Ring = null!;
    public RaycastHelper Tapped = null!;

    private Camera? _mainCamera;
    private Color _ringColor;

    public override void OnCreate()
    {
        Pad.Online.Add(_ => Pad.Open());
        Shaken.Canstart();
        Ring.Sprite = NewRing();
        // Kept before any flash, because a click in mid-fade would otherwise read a blended colour
        // as the one to return to.
        _ringColor = Ring.Color;
        Ring.Get<Button>()!.Clicked.Add(Flash);
        Tapped.OnClick = () => Wobble(Tapped.Transform);

        // The gem stands on a canvas, which only that camera sees.
        _mainCamera = Global.Camera;
        Global.Camera = Global.uiCamera;
    }

    public override void OnFrame()
    {
        Rhomb.Get<Image>()!.Color = Rhomb.IsPointerIn ? Inside : Outside;
        // Nothing is done while isok holds; once it is false, the thing wobbles and Canstart is
        // called again for the next time.
        if (Shaken.isok)
            return;

        Wobble(Shaken.Transform);
        Shaken.Canstart();
    }

    /// <summary>
    /// The global camera outlives this page, so the one kept in OnCreate must be put back.
    /// </summary>
    public override void OnDestroyed() => Global.Camera = _mainCamera;

    private void Flash()
    {
        Tween.KillAllOn(Ring);
        Ring.Color = Inside;
        Ring.TweenColor(_ringColor, 0.6f);
    }

    private static void Wobble(Transform thing) =>
        thing.TweenLocalRotation(Vector3.Zero, 0.9f).From(new Vector3(0, 0, 40)).Ease(Ease.OutElastic);

    /// <summary>Made here because packed pictures do not keep their pixels.</summary>
    private static Sprite NewRing()
    {
        var picture = new Texture(RingSide, RingSide);
        for (int pixel = 0; pixel < RingSide * RingSide; pixel++)
        {
            (int x, int y) = (pixel % RingSide, pixel / RingSide);
            // The distance from the middle of the band, whose radius is 0.37 × 256, about 94.7
            // pixels. The band reaches about 28.2 pixels to either side, and the clamp below makes
            // its last pixel a soft edge. The centre, 94.7 away from the band, comes out clear.
            float fromBand = Math.Abs(Vector2.Distance(new Vector2(x, y), new Vector2(RingSide / 2)) - RingSide * 0.37f);
            picture.SetPixel(x, y, Color.White.WithAlpha(Math.Clamp(RingSide * 0.11f - fromBand, 0, 1)));
        }

        picture.Apply();
        return new Sprite(picture, new Rect(0, 0, RingSide, RingSide), new Vector2(0.5f));
    }
}
