/*
 * Holds finished template requests by path, so that a view can copy from them and give them all
 * back at once. LoadAsync has to run to its end before GetAssetTemplate or InstantiateAsset finds
 * the path. Destroy releases the requests and leaves an empty holder that can load again.
 */
using System.Collections;
using Engine;
using Engine.Scene;

/// <summary>Keeps the templates of one view, and releases them together.</summary>
public sealed class GameAssetsRequestHolder
{
    private Dictionary<string, GameAssetRequest> _dicAssetRequests = [];

    public IEnumerator LoadAsync(string path)
    {
        // Remembered by reference, because Destroy puts a new dictionary in the field; Keep
        // compares the two when the load ends.
        Dictionary<string, GameAssetRequest> held = _dicAssetRequests;
        if (held.TryGetValue(path, out GameAssetRequest? request))
        {
            if (!request.isDone)
                yield return request;
        }
        else if (ObjectUtils.LoadGameAssetsTemplate(path, Keep, disposeActionClosure: true) is { } stub)
        {
            yield return stub.WaitForComplete();
        }

        void Keep(GameAssetRequest loaded, SceneObject? template)
        {
            // The holder was destroyed meanwhile, or another load of the path has come first.
            if (held != _dicAssetRequests || !held.TryAdd(path, loaded))
                loaded.Unload();
        }
    }

    public SceneObject? GetAssetTemplate(string path)
    {
        // A held request whose asset is no SceneObject gives null without the error below.
        if (_dicAssetRequests.TryGetValue(path, out GameAssetRequest? request))
            return request.asset as SceneObject;

        Debug.LogError($"{nameof(GameAssetsRequestHolder)}.{nameof(GetAssetTemplate)}: not loaded: {path}");
        return null;
    }

    public SceneObject? InstantiateAsset(string path) => GetAssetTemplate(path) is { } template ? EngineObject.Copy(template) : null;

    public void Destroy()
    {
        foreach (GameAssetRequest request in _dicAssetRequests.Values)
            request.Unload();
        // Replaced rather than cleared: a load still running then sees a different dictionary and
        // releases its request.
        _dicAssetRequests = [];
    }
}
