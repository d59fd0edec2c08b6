/*
 * Runs the showing and hiding of one popup as two coroutines, Show and Hide. Each starts with
 * BeginTransition, which flips visible, kills the running tween and takes a new number. After a
 * step in which a script or time may have intervened, IsAt compares that number, and an overtaken
 * coroutine stops there. Enter and Leave pick the movement by type and return a tween to wait for,
 * or null. The scale entrance has no tween: EachFrame advances it. All of this relies on OnAwake
 * having taken the settings and the place of rest first.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Time;
using Engine.Tweening;
using Engine.UI;

/// <summary>
/// Slides, fades, drops or scales its object in and out. Timing and sounds follow from <see cref="type"/>; a script may change them
/// once the popup is made. One that nobody has shown by its first frame deactivates itself.
/// </summary>
[NeedsRectTransform]
public sealed partial class Popup : Component
{
    /// <summary>
    /// Leaving runs the drop curve from this place to 1, while entering runs it from 1 to 0.
    /// </summary>
    private const float DropHideStart = 0.3592f;
    /// <summary>
    /// A slider popup waits this long for a panel inside it. With its own 0.12 it is gone after
    /// 0.45 seconds, just after the panel's move, which ends at 0.2 + 0.23 = 0.43 if both begin
    /// together.
    /// </summary>
    private const float SliderPanelSeconds = 0.33f;

    public PopupType type;
    public float showDuration, hideDuration;
    public Vector2 showAnchoredPosition, hideAnchoredPosition;
    public Vector3 showScale, hideScale;
    public float showAlpha, hideAlpha;
    public Ease showEasy, hideEasy;
    public string showAudioName = "", hideAudioName = "";
    public Action? OnShow;

    [ForScripts]
    public bool isPopup = true, autoDestory = true, disableUnderPopup = true, showMask = true, hideMainUI = true;

    // From the anchors, which follow the window.
    private Vector2 mLocalPos;
    private bool isAwaked;
    private bool _isScaling;
    private float _scalingBegins;
    /// <summary>
    /// Belongs to the latest transition, and the next one kills it. Null when the type moves
    /// without a tween.
    /// </summary>
    private Tween? _tween;

    // Counts shows and hides, so that a hide which has been overtaken leaves the object alone.
    private int _transition;

    /// <summary>Changes when a transition begins.</summary>
    public bool visible { get; private set; }

    /// <summary>
    /// Reading this adds the group when the object has none.
    /// </summary>
    public CanvasGroup canvasGroup => this.GetOrAdd<CanvasGroup>();

    /// <summary>The place on the scale curve.</summary>
    public float ScalePercent
    {
        get;
        set
        {
            field = value;
            Transform.LocalScale = showScale * CurveRecord.GetPopupCurve(PopupType.Scale).Evaluate(value);
        }
    }

    /// <summary>The place on the drop curve: 0 at rest, 1 above the screen.</summary>
    public float DropPercent
    {
        get;
        set
        {
            // The place of rest is recorded for Drop alone, so for other types only the number is
            // kept.
            field = value;
            if (type == PopupType.Drop)
                Lift(CurveRecord.GetPopupCurve(type).Evaluate(value));
        }
    }

    private RectTransform rectTransform => (RectTransform)Transform;

    public override void Created() => OnAwake();

    public override void FirstFrame()
    {
        if (!visible)
            Owner.Active = false;
    }

    public override void EachFrame()
    {
        // Negative while a delay from AniTransitionDelegate still runs; the scale is then left as
        // it is.
        float elapsed = GameClock.Now - _scalingBegins;
        if (!_isScaling || elapsed < 0)
            return;

        // The last step sets exactly 1, however late the frame comes. With a duration of 0.45, an
        // elapsed 0.225 gives 0.5 and 0.46 gives 1. A duration of 0 goes straight to 1 without
        // dividing.
        _isScaling = elapsed < showDuration;
        ScalePercent = _isScaling ? elapsed / showDuration : 1;
    }

    public override void Destroying()
    {
        _tween?.Kill();
        Destroy(blackMask?.Owner);
    }

    /// <summary>Takes the settings of the type, once.</summary>
    public void OnAwake()
    {
        // A second run would undo what scripts have changed, and could take a place off the screen
        // for the place of rest.
        if (isAwaked)
            return;

        isAwaked = true;
        showAudioName = "";
        hideAudioName = "";
        MaskAlpha = BlackMask.Alpha;
        switch (type)
        {
            case PopupType.Slider:
                showDuration = 0.23f;
                hideDuration = 0.12f;
                showEasy = Ease.Linear;
                hideEasy = Ease.Linear;
                showAudioName = PanelSounds.Show;
                hideAudioName = PanelSounds.Hide;
                // Only the shown place is taken from the layout; hideAnchoredPosition has to be
                // set by the template or a script.
                showAnchoredPosition = rectTransform.AnchoredPosition;
                break;
            case PopupType.Fade:
                showDuration = 0.3f;
                hideDuration = 0.3f;
                showEasy = Ease.OutSine;
                hideEasy = Ease.OutSine;
                showAlpha = 1;
                hideAlpha = 0;
                canvasGroup.Alpha = 0;
                break;
            case PopupType.Drop:
                showDuration = 0.56f;
                hideDuration = 0.4f;
                hideEasy = Ease.Linear;
                showAudioName = PanelSounds.Show;
                hideAudioName = PanelSounds.Hide;
                // Recorded before the lift, which counts from it and moves the popup one parent
                // height up.
                mLocalPos = rectTransform.AnchoredPosition;
                Lift(1);
                break;
            case PopupType.Scale:
                showDuration = 0.45f;
                hideDuration = 0.35f;
                hideEasy = Ease.InBack;
                showScale = Vector3.One;
                hideScale = new Vector3(0.4f);
                showAudioName = hideAudioName = PanelSounds.Pop;
                break;
        }
    }

    /// <summary>
    /// MaskAlpha is read at this call, not when the coroutine first runs.
    /// </summary>
    public IEnumerator Show() => Show(MaskAlpha);

    public IEnumerator Show(float maskAlpha)
    {
        if (visible)
            yield break;

        OnAwake();
        // Sets visible before the object is activated, since FirstFrame deactivates a popup that
        // is not visible.
        int transition = BeginTransition(true);
        // Comes before ShowBlackMask, which gives the mask this popup's sibling index and so
        // places it right behind.
        Transform.MoveLast();
        Owner.Active = true;
        // Takes the popup off the list of those waiting to be destroyed, or a sweep could remove
        // it while it shows.
        PopupMgr.Instance?.OnPopupShow(this);
        Guarded.Run(OnShow, this);

        // Hidden again by then, it would leave its mask on the screen.
        if (!IsAt(transition))
            yield break;

        AudioPlayer.Play(showAudioName);
        if (showBlackMask)
            ShowBlackMask(maskAlpha);

        // Null for Scale and None, so Show ends at once, while a scaling popup goes on growing in
        // EachFrame.
        _tween = Enter()?.Smooth();
        if (_tween != null)
            yield return _tween;
    }

    /// <summary>The object is deactivated at the end, not destroyed.</summary>
    public IEnumerator Hide()
    {
        if (!visible)
            yield break;

        int transition = BeginTransition(false);
        AudioPlayer.Play(hideAudioName);
        if (showBlackMask)
            HideBlackMask();

        // Matches only a panel that is already hidden or on its way out; a panel still shown
        // causes no wait.
        if (type == PopupType.Slider && this.GetBelow<SliderPanel>() is { visible: false })
            yield return Yielders.GetWaitForSeconds(SliderPanelSeconds);
        if (!IsAt(transition))
            yield break;

        _tween = Leave()?.Smooth();
        if (_tween != null)
            yield return _tween;
        // If this hide has number 2 and a show has since taken 3, the object stays active.
        if (IsAt(transition))
            Owner.Active = false;
    }

    /// <summary>Runs through the scale curve, beginning after that many seconds.</summary>
    public void AniTransitionDelegate(float delay) => (_isScaling, _scalingBegins) = (true, GameClock.Now + delay);

    private int BeginTransition(bool shown)
    {
        visible = shown;
        _tween?.Kill();
        return ++_transition;
    }

    /// <summary>
    /// The null test covers a component destroyed while its coroutine was waiting.
    /// </summary>
    private bool IsAt(int transition) => this != null && _transition == transition;

    private Tween? Enter()
    {
        switch (type)
        {
            case PopupType.Slider:
                rectTransform.AnchoredPosition = hideAnchoredPosition;
                CreateDangerAreaMask();
                return rectTransform.TweenAnchoredPosition(showAnchoredPosition, showDuration).Ease(showEasy);
            case PopupType.Fade:
                canvasGroup.Alpha = hideAlpha;
                return canvasGroup.TweenAlpha(showAlpha, showDuration).Ease(showEasy);
            case PopupType.Drop:
                return TweenDrop(1, 0, showDuration);
            case PopupType.Scale:
                // Applies the start of the curve now, so that the popup is not seen at its old
                // scale before the next EachFrame.
                ScalePercent = 0;
                AniTransitionDelegate(0);
                return null;
            default:
                return null;
        }
    }

    /// <summary>
    /// Slider and Fade start from where the popup stands, even halfway through its entrance; Drop
    /// jumps to DropHideStart. The other types return null, and Hide deactivates them at once.
    /// </summary>
    private Tween? Leave() => type switch
    {
        PopupType.Slider => rectTransform.TweenAnchoredPosition(hideAnchoredPosition, hideDuration).Ease(hideEasy),
        PopupType.Fade => canvasGroup.TweenAlpha(0, hideDuration).Ease(hideEasy),
        PopupType.Drop => TweenDrop(DropHideStart, 1, hideDuration),
        _ => null,
    };

    private Tween TweenDrop(float from, float to, float seconds)
    {
        // Set first because the tween reads its starting value from DropPercent. Both directions
        // use hideEasy.
        DropPercent = from;
        return Tween.Value(() => DropPercent, percent => DropPercent = percent, to, seconds).Ease(hideEasy);
    }

    /// <summary>
    /// Counts in parent heights: with a parent 720 high, 0.5 puts the popup 360 above its place of
    /// rest.
    /// </summary>
    private void Lift(float heights) => rectTransform.AnchoredPosition = mLocalPos + Vector2.UnitY * heights * ParentSize.Y;
}
