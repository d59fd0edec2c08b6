/*
 * Puts callbacks into the completion slot and the three event slots of the CommonAniationComplete
 * relay found on a scene object. Plain actions are first wrapped by ForSlot to fit the slots;
 * event callbacks then go through Bind to BindSlots, which replaces only the slots it was given a
 * callback for.
 */
using Engine.Scene;

// The slots of the relay.
public static partial class AnimationUtils
{
    /// <summary>Replaces the completion callbacks.</summary>
    public static void AddCompleteCallBack(SceneObject? aniObj, Action? completeEnd) => SetAnimationComplete(RelayOf(aniObj), completeEnd);

    /// <summary>Joins the completion callbacks.</summary>
    public static void AddCompleteCallBack(CommonAniationComplete? commonAniationComplete, Action<SceneObject>? completeEnd) =>
        commonAniationComplete?.OnAnimationComplete += completeEnd;

    /// <summary>
    /// Finds only an equal delegate. A callback that was set as a plain Action sits behind a lambda
    /// made by ForSlot and cannot be taken out by this method.
    /// </summary>
    public static void RemoveCompleteCallBack(CommonAniationComplete? commonAniationComplete, Action<SceneObject>? completeEnd) =>
        commonAniationComplete?.OnAnimationComplete -= completeEnd;

    public static void SetAnimationComplete(CommonAniationComplete? commonAniationComplete, Action<SceneObject>? callBack)
    {
        // Null leaves the present callbacks in place; it does not clear the slot.
        if (callBack != null)
            commonAniationComplete?.OnAnimationComplete = callBack;
    }

    public static void SetAnimationComplete(CommonAniationComplete? commonAniationComplete, Action? callBack) =>
        SetAnimationComplete(commonAniationComplete, ForSlot(callBack));

    public static void AddEventCallBack(SceneObject? aniObj, Action? eventCallback1) =>
        AddEventCallBack(aniObj, eventCallback1, null, null);

    public static void AddEventCallBack(SceneObject? aniObj, Action? eventCallback1, Action? eventCallback2) =>
        AddEventCallBack(aniObj, eventCallback1, eventCallback2, null);

    public static void AddEventCallBack(SceneObject? aniObj, Action? eventCallback1, Action? eventCallback2, Action? eventCallback3)
    {
        // An object without a relay is passed over silently here, so the exception in BindSlots is
        // not reached.
        if (RelayOf(aniObj) is { } relay)
            Bind(relay.Owner, null, eventCallback1, eventCallback2, eventCallback3);
    }

    private static CommonAniationComplete? RelayOf(SceneObject? obj) => obj == null ? null : obj.Get<CommonAniationComplete>();

    /// <summary>
    /// Null stays null instead of becoming an empty lambda, because BindSlots reads null as a slot
    /// to leave alone.
    /// </summary>
    private static Action<SceneObject>? ForSlot(Action? callback) => callback == null ? null : _ => callback();

    private static void Bind(SceneObject obj, Action? complete, Action? event1, Action? event2, Action? event3) =>
        BindSlots(obj, ForSlot(complete), ForSlot(event1), ForSlot(event2), ForSlot(event3));

    private static void BindSlots(
        SceneObject obj, Action<SceneObject>? complete,
        Action<SceneObject>? event1, Action<SceneObject>? event2, Action<SceneObject>? event3)
    {
        // Returns before the relay is looked up, so a missing relay throws only when there is a
        // callback to bind.
        if ((complete ?? event1 ?? event2 ?? event3) == null)
            return;

        CommonAniationComplete relay = RelayOf(obj) ?? throw new ArgumentException($"{obj.Name} has no relay for callbacks.", nameof(obj));
        // With only event2 given, the other three slots are assigned their own values again, and
        // the former callbacks of the second event are replaced, not joined.
        relay.OnAnimationComplete = complete ?? relay.OnAnimationComplete;
        relay.OnAnimationEvent1 = event1 ?? relay.OnAnimationEvent1;
        relay.OnAnimationEvent2 = event2 ?? relay.OnAnimationEvent2;
        relay.OnAnimationEvent3 = event3 ?? relay.OnAnimationEvent3;
    }
}
