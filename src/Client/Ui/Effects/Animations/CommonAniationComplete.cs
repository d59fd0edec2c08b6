/*
 * Keeps one callback slot for each of two completions and fourteen numbered events. An animation
 * event calls a parameterless OnAniation method, which invokes the slot of the same number or kind
 * with the owner. The method names are the link to the clips, so renaming one cuts off the clips
 * that call it. Destroying empties the slots through Dispose.
 */
using Engine.Scene;

/// <summary>
/// Turns the events of its object's animations into callbacks, which get that object. Clips call the entry points by their names,
/// spelled as they are. A slot keeps its callback after it has fired.
/// </summary>
public sealed class CommonAniationComplete : Component, IDisposable
{
    /// <summary>
    /// Assigning replaces the callback, while adding with += keeps the earlier ones and runs them
    /// in the order they were added.
    /// </summary>
    public Action<SceneObject>? OnAnimationComplete;

    public Action<SceneObject>? OnAnimationCompleteSecond { get; set; }
    public Action<SceneObject>? OnAnimationEvent1 { get; set; }
    public Action<SceneObject>? OnAnimationEvent2 { get; set; }
    public Action<SceneObject>? OnAnimationEvent3 { get; set; }
    public Action<SceneObject>? OnAnimationEvent4 { get; set; }
    public Action<SceneObject>? OnAnimationEvent5 { get; set; }
    public Action<SceneObject>? OnAnimationEvent6 { get; set; }
    public Action<SceneObject>? OnAnimationEvent7 { get; set; }
    public Action<SceneObject>? OnAnimationEvent8 { get; set; }
    public Action<SceneObject>? OnAnimationEvent9 { get; set; }
    public Action<SceneObject>? OnAnimationEvent10 { get; set; }
    public Action<SceneObject>? OnAnimationEvent11 { get; set; }
    public Action<SceneObject>? OnAnimationEvent12 { get; set; }
    public Action<SceneObject>? OnAnimationEvent13 { get; set; }
    public Action<SceneObject>? OnAnimationEvent14 { get; set; }

    /// <summary>
    /// Letting go of the callbacks also releases the objects that they have captured.
    /// </summary>
    public override void Destroying() => Dispose();

    /// <summary>
    /// An empty slot is passed over. The slot is read once, so a callback may replace or clear it
    /// while it fires; the handlers already read still run.
    /// </summary>
    public void OnAniationEnd() => OnAnimationComplete?.Invoke(Owner);
    public void OnAniationEndSecond() => OnAnimationCompleteSecond?.Invoke(Owner);
    public void OnAniationEvent1() => OnAnimationEvent1?.Invoke(Owner);
    public void OnAniationEvent2() => OnAnimationEvent2?.Invoke(Owner);
    public void OnAniationEvent3() => OnAnimationEvent3?.Invoke(Owner);
    public void OnAniationEvent4() => OnAnimationEvent4?.Invoke(Owner);
    public void OnAniationEvent5() => OnAnimationEvent5?.Invoke(Owner);
    public void OnAniationEvent6() => OnAnimationEvent6?.Invoke(Owner);
    public void OnAniationEvent7() => OnAnimationEvent7?.Invoke(Owner);
    public void OnAniationEvent8() => OnAnimationEvent8?.Invoke(Owner);
    public void OnAniationEvent9() => OnAnimationEvent9?.Invoke(Owner);
    public void OnAniationEvent10() => OnAnimationEvent10?.Invoke(Owner);
    public void OnAniationEvent11() => OnAnimationEvent11?.Invoke(Owner);
    public void OnAniationEvent12() => OnAnimationEvent12?.Invoke(Owner);
    public void OnAniationEvent13() => OnAnimationEvent13?.Invoke(Owner);
    public void OnAniationEvent14() => OnAnimationEvent14?.Invoke(Owner);

    /// <summary>Empties all slots.</summary>
    public void Dispose()
    {
        // A new slot has to be cleared here as well, or its callback would outlive the object's
        // destruction.
        OnAnimationComplete = OnAnimationCompleteSecond = null;
        OnAnimationEvent1 = OnAnimationEvent2 = OnAnimationEvent3 = OnAnimationEvent4 = OnAnimationEvent5 = null;
        OnAnimationEvent6 = OnAnimationEvent7 = OnAnimationEvent8 = OnAnimationEvent9 = OnAnimationEvent10 = null;
        OnAnimationEvent11 = OnAnimationEvent12 = OnAnimationEvent13 = OnAnimationEvent14 = null;
    }
}
