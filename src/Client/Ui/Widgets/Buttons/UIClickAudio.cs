/*
 * Gives a button its press sound and runs its animator only while there is something to animate. A
 * press goes through OnPointerDown, which switches the animator on, sets isPointerDown and plays
 * the sound; while that flag is set, entering or leaving the button plays it again. EachFrame
 * waits until the flag is cleared and the animator is back in its "Normal" state, then switches
 * the animator off and restores the scale taken in Created.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Scene;
using Engine.UI;

/// <summary>Sounds a press, and lets the button's animator run only from the press until it is at rest again.</summary>
public sealed class UIClickAudio : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    private const string Sound = "uiclick";

    public Animator? ani;
    public Button? btn;

    private bool isPointerDown;
    private Vector3? initScale;
    private string mAnimatorName = "";

    /// <summary>The name of the animator's plan; empty until it has been read from an enabled animator.</summary>
    public string animatorName
    {
        get
        {
            // Once read, the name is answered from the cache, so EachFrame's check still passes
            // after the animator has been switched off.
            if (mAnimatorName != "" || ani == null || !ani.IsEnabled)
                return mAnimatorName;
            if (ani.Plan != null)
            {
                mAnimatorName = ani.Plan.Name;
                return mAnimatorName;
            }

            Debug.LogError("runtimeAnimatorController is Null : " + ani.Name);
            return "";
        }
    }

    public override void Created()
    {
        ani = ani != null ? ani : this.GetBelow<Animator>(inactive: true);
        btn = btn != null ? btn : this.Get<Button>();
        TakeRestScale();
    }

    public override void EachFrame()
    {
        // Only an animator on this same object whose plan is named "Button" is kept; with any
        // other, ani becomes null and EnableAnimator does nothing.
        if (ani == null || animatorName != "Button" || ani.Owner != Owner)
        {
            ani = null;
        }
        else if (!isPointerDown && ani.IsEnabled && ani.CurrentState().Name == "Normal")
        {
            ani.IsEnabled = false;
            Transform.LocalScale = initScale.GetValueOrDefault();
        }
    }

    /// <summary>A button that is hidden while pressed hears of no release.</summary>
    public override void Disabled() => isPointerDown = false;

    public void EnableAnimator()
    {
        // A press on a disabled button leaves the animator alone, yet OnPointerDown still plays
        // the sound.
        if (ani == null || btn == null || !btn.IsEnabled || !btn.Interactable)
            return;
        ani.IsEnabled = true;
        ani.ResetTrigger(StringToIDHelper.Instance.GetStateID("Highlighted"));
        ani.SetTrigger(StringToIDHelper.Instance.GetStateID("Pressed"));
    }

    public void OnPointerDown(PointerEvent? eventData)
    {
        EnableAnimator();
        // Must be set before SoundWhilePressed, which is silent without it.
        isPointerDown = true;
        SoundWhilePressed();
    }

    public void OnPointerUp(PointerEvent? eventData) => isPointerDown = false;

    public void OnPointerEnter(PointerEvent? eventData) => SoundWhilePressed();

    public void OnPointerExit(PointerEvent? eventData) => SoundWhilePressed();

    void IPointerDown.PointerDown(PointerEvent pointer) => OnPointerDown(pointer);

    void IPointerUp.PointerUp(PointerEvent pointer) => OnPointerUp(pointer);

    void IPointerEnter.PointerEnter(PointerEvent pointer) => OnPointerEnter(pointer);

    void IPointerExit.PointerExit(PointerEvent pointer) => OnPointerExit(pointer);

    /// <summary>
    /// Only the first call counts, so a scale left by the animation is not taken for the one at
    /// rest.
    /// </summary>
    internal void TakeRestScale() => initScale ??= Transform.LocalScale;

    private void SoundWhilePressed()
    {
        if (isPointerDown)
            AudioPlayer.Play(Sound);
    }
}
