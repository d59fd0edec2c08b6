using System.Collections;
using Engine;

/// <summary>An <see cref="AssetLoadStub{T}"/> of any type, as scripts see it. The setters answer the stub, so that calls chain.</summary>
public interface IAssetLoadStub
{
    bool HasComplete { get; }

    EngineObject? LoadedAsset { get; }

    GameAssetRequest? AssetRequest { get; }

    IAssetLoadStub SetP1(object? p1);

    IAssetLoadStub SetP2(object? p2);

    IAssetLoadStub SetP3(object? p3);

    object? GetP1();

    object? GetP2();

    object? GetP3();

    IAssetLoadStub SetData(object? data);

    object? GetData();

    /// <summary>Ends when the present load has, in whatever way.</summary>
    IEnumerator WaitForComplete();

    /// <summary>Abandons a load that has not completed: no callback runs, and the request is released.</summary>
    void DestroyForce();

    void UnloadRequest();

    /// <summary>Lets the callbacks run only if the host's scene object still exists by then.</summary>
    IAssetLoadStub SetHostObject(object? host);

    /// <summary>Runs after the completion callback.</summary>
    IAssetLoadStub SetFinalFullSelfCall(Action<IAssetLoadStub>? callback);
}
