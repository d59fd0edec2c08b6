using System.Collections;
using Engine.Input;

/// <summary>In a development build F1 opens and removes the panel of debug commands.</summary>
public sealed class TesterKey : Component
{
    public override void EachFrame()
    {
        if (!Keys.WentDown(Key.F1))
            return;

        if (SceneObject.FindFirst<Tester>() is { } open)
            Destroy(open.Owner);
        else
            RunRoutine(Open());
    }

    // The panel leaves its scene when it is created.
    private static IEnumerator Open()
    {
        yield return SceneLoader.LoadAdded(nameof(Tester));
        SceneLoader.Unload(nameof(Tester));
        SceneObject.FindFirst<Tester>()?.OnOpen();
    }
}
