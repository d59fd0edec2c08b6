using System.Collections;
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;

/// <summary>A panel that is let down from one panel height above its place, stretching on the way. It begins hidden.</summary>
[NeedsRectTransform]
public sealed class SliderPanel : Component
{
    private const float MoveDelay = 0.2f;
    private const float MoveSeconds = 0.23f;
    private const float StretchSeconds = 0.67f;

    /// <summary>The object is active only while the panel is shown or moving.</summary>
    public bool autoActive;

    /// <summary>A part that stretches along curves of its own.</summary>
    public RectTransform? head;

    private bool _isMeasured;
    private float panelHeight;

    // From the anchors, which follow the window.
    private Vector2 showPosition;

    /// <summary>Changes when a transition begins.</summary>
    public bool visible { get; private set; }

    private RectTransform Area => (RectTransform)Transform;

    public override void Created() => Measure();

    public override void Destroying() => Tween.KillAllOn(this);

    public IEnumerator Show() => SetVisible(true, true);

    public IEnumerator Hide() => SetVisible(false, true);

    internal IEnumerator SetVisible(bool visible, bool animation)
    {
        if (visible == this.visible)
            yield break;

        this.visible = visible;
        Tween.KillAllOn(this);
        if (autoActive)
            Owner.Active = true;
        Measure();

        if (animation)
        {
            AudioPlayer.Play(visible ? PanelSounds.Show : PanelSounds.Hide);
            Curve panelCurve = CurveRecord.GetCurve(visible ? "sliderPanelShow" : "sliderPanelHide");
            Curve? headCurve = head == null ? null : CurveRecord.GetCurve(visible ? "sliderHeadShow" : "sliderHeadHide");
            Progress(StretchSeconds, q => Stretch(panelCurve, headCurve, q));
            yield return Progress(MoveSeconds, p => Lift(visible ? 1 - p : p)).Delay(MoveDelay);
        }
        else
        {
            Lift(visible ? 0 : 1);
            Transform.LocalPosition = Transform.LocalPosition with { Z = 0 };
        }

        if (autoActive && this != null && visible == this.visible)
            Owner.Active = visible;
    }

    /// <summary>Takes the authored place, once, before the first move hides it.</summary>
    private void Measure()
    {
        if (_isMeasured)
            return;

        _isMeasured = true;
        panelHeight = Area.Size.Y;
        showPosition = Area.AnchoredPosition;
        Lift(1);
    }

    private Tween Progress(float seconds, Action<float> step) => Tween.Value(() => 0f, step, 1, seconds).Ease(Ease.Linear).Id(this);

    private void Lift(float heights) => Area.AnchoredPosition = showPosition + Vector2.UnitY * panelHeight * heights;

    private void Stretch(Curve panelCurve, Curve? headCurve, float progress)
    {
        Transform.LocalScale = Transform.LocalScale with { Y = panelCurve.Evaluate(progress) };
        if (head != null && headCurve != null)
            head.LocalScale = Transform.LocalScale with { Y = headCurve.Evaluate(progress) };
    }
}
