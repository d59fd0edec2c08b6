using System.Collections;
using Engine.Assets;

/// <summary>Wraps the opening of a bundle that its creator has started.</summary>
public sealed class FileABLoader(BundleOperation request) : ABLoaderInterface
{
    public BundleOperation? abRequest { get; private set; } = request;

    public bool isDone => abRequest?.IsDone ?? true;

    public float progress => abRequest?.Progress ?? 0;

    public Bundle? assetBundle => abRequest?.Bundle;

    public string error => "";

    public IEnumerator Start()
    {
        yield break;
    }

    public void UnloadAssetBundleOnTimeout() => abRequest?.Abandon();

    public void DoOnAbLoaded()
    {
    }

    public void Dispose() => abRequest = null;
}
