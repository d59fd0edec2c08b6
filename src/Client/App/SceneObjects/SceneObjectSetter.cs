/*
 * Runs its switching over objs, whose count is taken as 0 while the array is null, so calls before
 * it is assigned or after Destroying do nothing.
 */
using Engine.Scene;

/// <summary>Switches a fixed list of objects: one alone, or all together. An index outside the list changes nothing.</summary>
public sealed class SceneObjectSetter : Component
{
    public SceneObject?[]? objs;

    private int Count => objs?.Length ?? 0;

    public override void Destroying()
    {
        // Empties the array itself, so whoever got it from GetSceneObjs no longer holds the
        // objects through it; a null array gives an empty span.
        objs.AsSpan().Clear();
        objs = null;
    }

    public SceneObject?[]? GetSceneObjs() => objs;

    public void EnableSceneObjectDisOther(int index)
    {
        // Without this check, index 3 of three objects would match none and switch all off.
        if (index >= 0 && index < Count)
            SwitchEach(other => other == index);
    }

    public void DisableSceneObject(int index)
    {
        if (index >= 0 && index < Count)
            ObjectUtils.SetSceneObjectActiveStateSafe(false, objs![index]);
    }

    public void DisableTotalSceneObject() => SwitchEach(_ => false);

    public void EnableTotalSceneObject() => SwitchEach(_ => true);

    private void SwitchEach(Func<int, bool> isOn)
    {
        for (int index = 0; index < Count; index++)
            ObjectUtils.SetSceneObjectActiveStateSafe(isOn(index), objs![index]);
    }
}
