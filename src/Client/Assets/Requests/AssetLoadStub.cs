/*
 * Runs one asset load for a caller and hands the result to up to three callbacks. A stub taken
 * with Get is set up through the chained setters and started with StartLoad, whose routine waits
 * for the request, calls Deliver and returns the stub to the pool. Returning it runs Dispose,
 * which clears the stub and unloads the request if the stub still owns that reference. Completion
 * and abandonment through DestroyForce both end this way, so code that resumes after a callback or
 * a wait compares its use number with the current one before it touches the stub.
 */
using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Scene;

/// <summary>
/// Carries one load from its start to its callbacks, and then goes back to its pool. Whoever gets the request in a callback releases it.
/// When the load fails, the host is gone or nobody asked for a callback, the stub releases the request itself.
/// </summary>
public sealed class AssetLoadStub<T> : IAssetLoadStub, IDisposable where T : EngineObject
{
    private static readonly ObjectPool<AssetLoadStub<T>> _objPool = new(null, stub => stub.Dispose());

    private string? _assetPath;
    private Delegate? _onComplete;
    private Action<GameAssetRequest, T?, AssetLoadStub<T>>? _postProcessCallback;
    private Action<IAssetLoadStub>? _finalFullSelfCallback;
    private object? _p1, _p2, _p3, _data;
    private SceneObject? _hostSceneObject;
    private RoutineHandle? _loadRoutine;
    private bool _disposeActionClosure;
    /// <summary>
    /// True from the start of the load until a receiver takes the request over or it is unloaded;
    /// Dispose unloads only while it is set.
    /// </summary>
    private bool _ownsReference;
    private bool _isTaken;

    // Tells one use of the stub from the next: a callback may abandon it, and the pool hand it out again, before that callback returns.
    private int _use;

    /// <summary>
    /// Also true after a failed load, with LoadedAsset null; it stays false when the stub is
    /// abandoned before its load ends.
    /// </summary>
    public bool HasComplete { get; private set; }

    public EngineObject? LoadedAsset { get; private set; }

    public GameAssetRequest? AssetRequest { get; private set; }

    public static AssetLoadStub<T> Get(string assetPath, bool disposeActionClosure = false)
    {
        AssetLoadStub<T> stub = _objPool.Get();
        stub.Reset(assetPath, disposeActionClosure);
        return stub;
    }

    public void Reset(string assetPath, bool disposeActionClosure)
    {
        _assetPath = assetPath;
        _disposeActionClosure = disposeActionClosure;
        _isTaken = true;
        HasComplete = false;
        LoadedAsset = null;
        _finalFullSelfCallback = null;
        _hostSceneObject = null;
    }

    /// <summary>
    /// Passes on the stored parameters, so values given earlier through SetP1 to SetP3 survive.
    /// </summary>
    public AssetLoadStub<T> SetComplete(Action<GameAssetRequest, T?>? onComplete) => Complete(onComplete, _p1, _p2, _p3);

    public AssetLoadStub<T> SetComplete(Action<GameAssetRequest, T?, object?>? onComplete, object? p1) =>
        Complete(onComplete, p1, _p2, _p3);

    public AssetLoadStub<T> SetComplete(Action<GameAssetRequest, T?, object?, object?>? onComplete, object? p1, object? p2) =>
        Complete(onComplete, p1, p2, _p3);

    public AssetLoadStub<T> SetComplete(
        Action<GameAssetRequest, T?, object?, object?, object?>? onComplete, object? p1, object? p2, object? p3) =>
        Complete(onComplete, p1, p2, p3);

    /// <summary>Runs before the completion callback, and may set the parameters for it.</summary>
    public AssetLoadStub<T> SetPostProcess(Action<GameAssetRequest, T?, AssetLoadStub<T>>? callback) =>
        With(ref _postProcessCallback, callback);

    public IAssetLoadStub SetFinalFullSelfCall(Action<IAssetLoadStub>? callback) => With(ref _finalFullSelfCallback, callback);

    public IAssetLoadStub SetHostObject(object? host) =>
        With(ref _hostSceneObject, host as SceneObject ?? (host as Component)?.Owner ?? ILBAUtils.ILBA_GetSceneObject(host));

    public IAssetLoadStub SetP1(object? p1) => With(ref _p1, p1);

    public IAssetLoadStub SetP2(object? p2) => With(ref _p2, p2);

    public IAssetLoadStub SetP3(object? p3) => With(ref _p3, p3);

    public IAssetLoadStub SetData(object? data) => With(ref _data, data);

    public object? GetP1() => _p1;

    public object? GetP2() => _p2;

    public object? GetP3() => _p3;

    public object? GetData() => _data;

    /// <summary>Never completes inside the call, so a host can still be bound afterwards.</summary>
    public AssetLoadStub<T> StartLoad() => With(ref _loadRoutine, RoutineProxy.StartWithoutStop(Load(_use)));

    /// <summary>
    /// The use number is read at this call, not at the first step of the wait, so the wait ends
    /// with this use even if the stub is handed out again.
    /// </summary>
    public IEnumerator WaitForComplete() => WaitForEndOf(_use);

    public void UnloadRequest()
    {
        // Cleared first, so that Dispose does not give the same reference back twice.
        _ownsReference = false;
        AssetRequest?.Unload();
    }

    public void DestroyForce()
    {
        // Does nothing once the stub is back, which keeps it from entering the pool twice.
        if (_isTaken)
            _objPool.Release(this);
    }

    /// <summary>
    /// Clears the stub for its pool. <see cref="HasComplete"/> and <see cref="LoadedAsset"/> stay until it is taken again.
    /// </summary>
    public void Dispose()
    {
        // Must precede the unload and the stop below: whatever still runs for the old use then
        // sees a different number and leaves the stub alone.
        _use++;
        _isTaken = false;
        if (_ownsReference)
            UnloadRequest();
        if (_disposeActionClosure && _onComplete is Action<GameAssetRequest, T?>)
            ILBAUtils.ILBA_DestroyActionClosure(_onComplete);

        _loadRoutine?.Stop();
        _assetPath = null;
        _onComplete = null;
        _postProcessCallback = null;
        _finalFullSelfCallback = null;
        _p1 = null;
        _p2 = null;
        _p3 = null;
        _data = null;
        _hostSceneObject = null;
        _loadRoutine = null;
        AssetRequest = null;
    }

    private AssetLoadStub<T> Complete(Delegate? onComplete, object? p1, object? p2, object? p3)
    {
        _onComplete = onComplete;
        _p1 = p1;
        _p2 = p2;
        _p3 = p3;
        return this;
    }

    private AssetLoadStub<T> With<TValue>(ref TValue setting, TValue value)
    {
        setting = value;
        return this;
    }

    private IEnumerator WaitForEndOf(int use)
    {
        while (_isTaken && _use == use)
            yield return null;
    }

    private IEnumerator Load(int use)
    {
        try
        {
            GameAssetRequest request = GameAssets.LoadAsync<T>(_assetPath);
            AssetRequest = request;
            // Set only after LoadAsync has returned, so if that throws there is nothing to unload.
            _ownsReference = true;
            yield return request;

            // A host that was set but has been destroyed is still a reference, yet compares equal
            // to null; without a host the load counts as wanted.
            bool isHostGone = _hostSceneObject is not null && _hostSceneObject == null;
            if (!isHostGone && string.IsNullOrEmpty(request.ErrorWhenLoadFromWeb))
                Deliver(request, request.asset as T, use);
        }
        finally
        {
            // Reached after success, failure or a throwing callback. A different number means the
            // stub was already released, perhaps to a new user, and must not be released again.
            if (_use == use)
            {
                HasComplete = true;
                _objPool.Release(this);
            }
        }
    }

    private void Deliver(GameAssetRequest request, T? asset, int use)
    {
        LoadedAsset = asset;
        _postProcessCallback?.Invoke(request, asset, this);
        if (_use != use)
            return;

        // Evaluated after the post-process, so a completion callback set there counts. With only a
        // final callback set, this is true and that callback's receiver must release the request.
        bool hasReceiver = _onComplete != null || _postProcessCallback != null || _finalFullSelfCallback != null;
        // Handed over before the calls, so a callback that abandons the stub keeps its request;
        // the AND never restores ownership given up in the post-process.
        _ownsReference &= !hasReceiver;
        // The delegate's type decides how many parameters are passed; null matches no case.
        switch (_onComplete)
        {
            case Action<GameAssetRequest, T?> call:
                call(request, asset);
                break;
            case Action<GameAssetRequest, T?, object?> call:
                call(request, asset, _p1);
                break;
            case Action<GameAssetRequest, T?, object?, object?> call:
                call(request, asset, _p1, _p2);
                break;
            case Action<GameAssetRequest, T?, object?, object?, object?> call:
                call(request, asset, _p1, _p2, _p3);
                break;
        }

        if (_use == use)
            _finalFullSelfCallback?.Invoke(this);
    }
}
