/*
 * Steers an object through its Animator, which AnimatorOf looks up anew on each call and answers
 * as null for a missing object. The bool and trigger plays and the play by state name switch the
 * animator on through EnabledAnimator, while PlayAnimator and PlayAnimatorInt go through Wake,
 * which activates the object but leaves the animator's own switch alone. Callbacks are bound
 * before a parameter is set, so they are in place when the animation that it starts raises its
 * events.
 */
using Engine;
using Engine.Animation;
using Engine.Scene;

/// <summary>
/// Short ways to steer an object's animator or clips, and to hang callbacks on its <see cref="CommonAniationComplete"/>.
/// A missing object, animator or name does nothing. A callback needs the relay; a null one leaves its slot as it is.
/// </summary>
public static partial class AnimationUtils
{
    public static void PlayAnimationOnly(SceneObject? obj, string? paramName, bool isok) => PlayAnimation(obj, paramName, isok);

    /// <summary>The callbacks go to the first three numbered events, not to the completion.</summary>
    public static void PlayAnimation(
        SceneObject? obj, string? paramName, bool isok,
        Action? completeEnd1 = null, Action? completeEnd2 = null, Action? completeEnd3 = null)
    {
        if (EnabledAnimator(obj) is not { } animator)
            return;

        // Binding comes before the test of the name and value, so callbacks are set even when the
        // parameter is not written. The null leaves the completion slot alone.
        Bind(animator.Owner, null, completeEnd1, completeEnd2, completeEnd3);
        // A parameter that already has the value is not written again.
        if (!string.IsNullOrEmpty(paramName) && animator.GetBool(paramName) != isok)
            animator.SetBool(paramName, isok);
    }

    /// <summary>Deactivates the object at the first numbered event.</summary>
    public static void PlayAnimationCompleteDeactive(SceneObject? obj, string? paramName, bool isok, Action? completeEnd1 = null)
    {
        // An object without an animator could never raise the event that deactivates it, so this
        // throws where the other methods do nothing. A null object passes here and is ignored by
        // PlayAnimation.
        if (obj != null && AnimatorOf(obj) == null)
            throw new ArgumentException($"{obj.Name} has no animator.", nameof(obj));

        // The caller's callback runs first, while the object is still active. With a null
        // completeEnd1 the sum is the deactivation alone.
        PlayAnimation(obj, paramName, isok, completeEnd1 + (() => Deactivate(obj)));
    }

    /// <summary>Activates the object first.</summary>
    public static void PlayAnimator(
        SceneObject? obj, string? paramName, bool paramValue,
        Action? complete = null, Action? event1 = null, Action? event2 = null, Action? event3 = null)
    {
        // Wake runs before the name is looked at, so an empty name still activates the object and
        // binds the callbacks.
        if (Wake(obj, complete, event1, event2, event3) is { } animator && !string.IsNullOrEmpty(paramName))
            animator.SetBool(paramName, paramValue);
    }

    /// <inheritdoc cref="PlayAnimator"/>
    public static void PlayAnimatorInt(
        SceneObject? obj, string? paramName, int paramValue,
        Action? complete = null, Action? event1 = null, Action? event2 = null, Action? event3 = null)
    {
        if (Wake(obj, complete, event1, event2, event3) is { } animator && !string.IsNullOrEmpty(paramName))
            animator.SetInt(paramName, paramValue);
    }

    public static void PlayAnimationByStateName(SceneObject? obj, string stateName) => EnabledAnimator(obj)?.Play(stateName);

    /// <summary>Does nothing to an inactive object.</summary>
    public static void PlayAnimatorByTrigger(
        SceneObject? obj, string? triggerName, Action? complete,
        float playSpeed = 1, Action? event1 = null, Action? event2 = null, Action? event3 = null)
    {
        // The activity test stands before EnabledAnimator, so that an inactive object's animator
        // is not switched on either.
        if (obj == null || !obj.ActiveInScene || EnabledAnimator(obj) is not { } animator)
            return;

        // The speed stays on the animator after this play; a later call that leaves playSpeed at 1
        // sets it back.
        animator.Speed = playSpeed;
        Bind(obj, complete, event1, event2, event3);
        if (!string.IsNullOrEmpty(triggerName))
            animator.SetTrigger(triggerName);
    }

    /// <summary>Deactivates the object when the animation completes.</summary>
    public static void PlayAnimatorByTrigger(
        SceneObject? obj, string? triggerName, float playSpeed, Action? event1 = null, Action? event2 = null, Action? event3 = null) =>
        PlayAnimatorByTrigger(obj, triggerName, () => Deactivate(obj), playSpeed, event1, event2, event3);

    public static void ResetAnimatorTrigger(SceneObject? obj, params string?[]? triggerName)
    {
        // A null array counts as empty, and null or empty names within it are passed over.
        foreach (string? name in triggerName ?? [])
        {
            if (!string.IsNullOrEmpty(name))
                AnimatorOf(obj)?.ResetTrigger(name);
        }
    }

    public static void SetAnimatiorSpeed(SceneObject? obj, float speed) => SetAnimatiorSpeed(AnimatorOf(obj), speed);

    public static void SetAnimatiorSpeed(Animator? ani, float speed) => ani?.Speed = speed;

    /// <summary>
    /// The flag is turned round: isStop true disables the animator, false enables it.
    /// </summary>
    public static void ControllAnimatitorEnabled(SceneObject? obj, bool isStop) => EnableAnimator(obj, !isStop);

    public static void EnableAnimator(SceneObject? sender, bool enable) => AnimatorOf(sender)?.IsEnabled = enable;

    public static void DestroyAnimator(SceneObject? sender) => EngineObject.Destroy(AnimatorOf(sender));

    private static Animator? AnimatorOf(SceneObject? obj) => obj == null ? null : obj.Get<Animator>();

    private static Animator? EnabledAnimator(SceneObject? obj)
    {
        EnableAnimator(obj, true);
        return AnimatorOf(obj);
    }

    /// <summary>
    /// Null means either no object or no animator; in the second case the object has still been
    /// activated and its callbacks bound.
    /// </summary>
    private static Animator? Wake(SceneObject? obj, Action? complete, Action? event1, Action? event2, Action? event3)
    {
        if (obj == null)
            return null;

        obj.Active = true;
        Bind(obj, complete, event1, event2, event3);
        return AnimatorOf(obj);
    }

    private static void Deactivate(SceneObject? obj) => ObjectUtils.SetSceneObjectActiveStateSafe(false, obj);
}
