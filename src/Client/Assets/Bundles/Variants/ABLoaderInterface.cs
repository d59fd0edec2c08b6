using System.Collections;
using Engine.Assets;

/// <summary>One try to load one bundle. After <see cref="Start"/> it is polled once a frame until it is done, or given up.</summary>
public interface ABLoaderInterface : IDisposable
{
    /// <summary>The try has ended, with or without a bundle.</summary>
    bool isDone { get; }

    float progress { get; }

    Bundle? assetBundle { get; }

    string? error { get; }

    IEnumerator Start();

    /// <summary>The try is given up: its bundle goes, whether it has arrived already or does so later.</summary>
    void UnloadAssetBundleOnTimeout();

    /// <summary>The try has ended; called before <see cref="assetBundle"/> is read.</summary>
    void DoOnAbLoaded();
}
