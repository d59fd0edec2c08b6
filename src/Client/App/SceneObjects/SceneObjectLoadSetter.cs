/*
 * Holds the request, routine, instance and callback of one load at a time, and UnLoad gives up all
 * four together. LoadSceneObject clears the earlier load before it starts the routine, which waits
 * for the asset, copies it under the parent and then reports. The static entry points find the
 * setter on the parent, and only loading adds one there.
 */
using System.Collections;
using Engine.Routines;
using Engine.Scene;

/// <summary>Keeps one loaded object under a parent: each load takes the place of the one before, and of its asset.</summary>
public sealed class SceneObjectLoadSetter : Component
{
    private GameAssetRequest? currentGameAssetRequest;
    private RoutineHandle? currentLoadCortinue;
    private SceneObject? currentSceneObject;
    private Action<SceneObject?>? currentLoadCompleteCallBack;

    public override void Destroying() => UnLoad();

    public override void Discarded() => UnLoad();

    public static void LoadSceneObjectBySetter(string? path, Transform? parent, Action<SceneObject?>? callback)
    {
        if (path != null && parent != null)
            parent.GetOrAdd<SceneObjectLoadSetter>().LoadSceneObject(path, parent, callback);
    }

    public static void UnLoadSetter(SceneObject? obj)
    {
        if (obj != null)
            obj.Get<SceneObjectLoadSetter>()?.UnLoad();
    }

    /// <param name="callback">Gets the new object, or null when the load has failed.</param>
    public void LoadSceneObject(string? path, Transform? parent, Action<SceneObject?>? callback)
    {
        // Returns before UnLoad, so a null argument leaves the present object in place and the
        // callback uncalled.
        if (path == null || parent == null)
            return;

        // Has to come before the callback is stored, because it sets that field to null.
        UnLoad();
        currentLoadCompleteCallBack = callback;
        currentLoadCortinue = RoutineProxy.StartWithoutStop(LoadGameAssetsTemplateEnumerator(path, parent));
    }

    public IEnumerator LoadGameAssetsTemplateEnumerator(string path, Transform parent)
    {
        GameAssetRequest request = GameAssets.LoadAsync<SceneObject>(path);
        currentGameAssetRequest = request;
        yield return request;
        // Either may have been destroyed during the wait; the asset is then released and the
        // callback is not called.
        if (this == null || parent == null)
        {
            UnLoad();
            yield break;
        }

        if (request.asset is SceneObject template)
            currentSceneObject = ObjectUtils.InstantiateObjectAndSetToRaw(template, parent);
        // After a failed load the field is still null from the UnLoad before, which is how the
        // callback learns of the failure.
        currentLoadCompleteCallBack?.Invoke(currentSceneObject);
    }

    public void UnLoad()
    {
        // Stopped first, so that a load still waiting cannot go on to create an object after its
        // asset is given up; its callback is dropped uncalled.
        RoutineProxy.Stop(currentLoadCortinue);
        currentGameAssetRequest?.Unload();
        Destroy(currentSceneObject);
        currentLoadCortinue = null;
        currentGameAssetRequest = null;
        currentSceneObject = null;
        currentLoadCompleteCallBack = null;
    }
}
