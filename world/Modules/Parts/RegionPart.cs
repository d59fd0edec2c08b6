using System.Collections;
using Engine.Routines;

/// <summary>The landscape of one of the road's regions. The one that is shown stays until the next has been loaded.</summary>
public sealed class RegionPart : Part
{
    public required Transform landscape;

    private GameAssetRequest? _shown, _wanted;
    private RoutineHandle? _entering;
    private SceneObject? _copy;
    private uint _region;

    public bool IsLoading => _wanted != null;

    public static string PathOf(uint region) => $"Regions/{region}/Landscape";

    public void OnDestroyed()
    {
        _shown?.Unload();
        StopLoading();
    }

    /// <summary>An unknown region looks like the first.</summary>
    public void Show(uint region)
    {
        uint known = TableRow.Find<CHAPTER_CONF>(region)?.Id ?? 1;
        if (known == _region)
            return;

        _region = known;
        StopLoading();
        _wanted = GameAssets.LoadAsync<SceneObject>(PathOf(known));
        _entering = RoutineProxy.Start(Enter(_wanted));
    }

    private void StopLoading()
    {
        RoutineProxy.Stop(_entering);
        _wanted?.Unload();
    }

    private IEnumerator Enter(GameAssetRequest request)
    {
        yield return request;
        EngineObject.Destroy(_copy);
        _shown?.Unload();
        _shown = request;
        _wanted = null;
        if (request.asset is SceneObject template)
            _copy = EngineObject.Copy(template, landscape);
    }
}
