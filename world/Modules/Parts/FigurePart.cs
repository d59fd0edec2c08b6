using System.Collections;
using Engine.Skeletons;

/// <summary>The place where a hero stands. The figure is loaded when it is asked for, and lowered onto the stage.</summary>
public sealed class FigurePart : Part
{
    public required SkeletonGraphic skeleton;

    private GameAssetRequest? _shown, _wanted;
    private uint _model;

    public void OnDestroyed()
    {
        _shown?.Unload();
        _wanted?.Unload();
    }

    public void Show(HeroItem hero)
    {
        uint model = Rows.Get<HERONEW_CONF>(hero.BasePartData!.Hid).ModelRes.FirstOrDefault();
        if (model == _model)
            return;

        _wanted?.Unload();
        (_model, _wanted) = (model, GameAssets.LoadAsync<SkeletonData>($"Heros/{model}/{model}SkeletonData"));
        RoutineProxy.Start(Enter(_wanted));
    }

    /// <summary>Plays a motion once and goes back to breathing.</summary>
    public void Perform(string motion)
    {
        skeleton.Player?.Set(0, motion, loop: false);
        skeleton.Player?.Queue(0, "idle", loop: true);
    }

    private IEnumerator Enter(GameAssetRequest request)
    {
        yield return request;
        if (request != _wanted || request.asset is not SkeletonData data)
            yield break;

        skeleton.Data = data;
        skeleton.Owner.Active = true;
        skeleton.Initialize(overwrite: true);
        Perform("appear");
        _shown?.Unload();
        (_shown, _wanted) = (request, null);
    }
}
