using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Scene;

/// <summary>
/// Keeps up to <c>size</c> idle copies of one template, inactive under a root object of its own. Copies come back one by one,
/// or, in auto-recycle mode, all at once.
/// </summary>
public sealed class ObjectPool(SceneObject? templateObject, int size, bool autoRecycle, bool dontDestoryOnLoad) : IDisposable
{
    public Action<SceneObject>? OnRetrive;
    public Action<SceneObject>? OnRecycle;

    private readonly List<SceneObject> list = [];
    private readonly List<SceneObject> usingList = [];
    private readonly Dictionary<SceneObject, RoutineHandle?> watchers = [];
    private RoutineBehaviour? mPoolInstance;
    private SceneObject? templateObject = templateObject;
    private SceneObject? mPool;
    private int instantiatedCount;

    public ObjectPool(SceneObject? templateObject, int size, bool autoRecycle) : this(templateObject, size, autoRecycle, false)
    {
    }

    /// <summary>The component that hosts the pool's routines and carries its root.</summary>
    public RoutineBehaviour poolInstance =>
        RoutineBehaviour.Ensure(ref mPoolInstance, dontDestoryOnLoad ? "UndestoryObjectPool" : "ObjectPool", dontDestoryOnLoad);

    /// <summary>The parent of the idle copies; null without a template.</summary>
    public SceneObject? pool
    {
        get
        {
            if (mPool == null && templateObject != null)
            {
                mPool = new SceneObject(templateObject.Name);
                mPool.Transform.SetParent(poolInstance.Transform, keepWorld: false);
            }
            return mPool.OrNull();
        }
    }

    /// <summary>Destroys the idle copies, in auto-recycle mode also those in use, and forgets template and callbacks.</summary>
    public void Destroy()
    {
        foreach (SceneObject instance in list.Concat(usingList))
            EngineObject.Destroy(instance);
        EngineObject.Destroy(mPool);
        list.Clear();
        usingList.Clear();
        watchers.Clear();
        templateObject = mPool = null;
        OnRetrive = OnRecycle = null;
    }

    /// <summary>Destroys the idle copies. The pool stays in use, and counts the copies that it makes anew.</summary>
    public void Clear()
    {
        list.ForEach(instance => EngineObject.Destroy(instance));
        list.Clear();
        instantiatedCount = 0;
    }

    /// <summary>Like <see cref="Destroy"/>, but the host goes too, and with it the idle copies, inside the call.</summary>
    public void Dispose()
    {
        if (mPoolInstance != null)
            EngineObject.DestroyNow(mPoolInstance.Owner);
        mPoolInstance = null;
        Destroy();
    }

    public SceneObject? Retrive() => Retrive(out _);

    /// <summary>
    /// The copy that has been idle longest, else a new one; null without a template. An idle one is activated, a new one is as active as
    /// the template.
    /// </summary>
    public SceneObject? Retrive(out bool isInstantiate)
    {
        SceneObject? instance = TakeIdle();
        isInstantiate = instance is null;
        instance ??= CopyTemplate();
        if (instance == null)
            return null;

        OnRetrive?.Invoke(instance);
        if (autoRecycle)
            usingList.Add(instance);
        return instance;
    }

    public void Recycle(SceneObject? go)
    {
        if (TakesSingleCopies())
            TakeBack(go);
    }

    /// <summary>Takes back everything that an auto-recycle pool has handed out.</summary>
    public void Recycle()
    {
        if (!autoRecycle)
        {
            Debug.LogError("This pool is't Auto Recycle. Call ObjectPool.Recycle(SceneObject).");
            return;
        }

        // The callback may take the next copy, which stays in use, or fail, which must not lose any.
        foreach (SceneObject copy in usingList.ToArray())
        {
            TakeBack(copy);
            usingList.Remove(copy);
        }
    }

    /// <summary>Takes the copy back in the first later frame in which it is inactive, unless it has been given back before.</summary>
    public void RecycleOnDeactive(SceneObject? go)
    {
        if (!TakesSingleCopies() || go == null)
            return;
        StopWatching(go);
        watchers[go] = poolInstance.RunRoutine(TakeBackWhenInactive(go));
    }

    /// <summary>A routine that makes one idle copy a frame, until the pool has made that many in all.</summary>
    public IEnumerator Instantiate(int count)
    {
        while (instantiatedCount < Math.Min(count, size) && CopyTemplate() is { } instance)
        {
            Park(instance);
            yield return null;
        }
    }

    private bool TakesSingleCopies()
    {
        if (autoRecycle)
            Debug.LogError("This pool is Auto Recycle. Call ObjectPool.Recycle().");
        return !autoRecycle;
    }

    private SceneObject? CopyTemplate()
    {
        instantiatedCount++;

        // Room for its return, which is then free.
        int mostIdle = Math.Clamp(size, 0, instantiatedCount);
        list.EnsureCapacity(mostIdle);
        pool?.Transform.ReserveChildren(mostIdle);
        return templateObject == null ? null : EngineObject.Copy(templateObject);
    }

    private SceneObject? TakeIdle()
    {
        ForgetDestroyed();
        if (list is not [SceneObject oldest, ..])
            return null;
        list.RemoveAt(0);
        oldest.Active = true;
        return oldest;
    }

    private IEnumerator TakeBackWhenInactive(SceneObject instance)
    {
        do
            yield return null;
        while (instance != null && instance.Active);
        watchers.Remove(instance!);
        TakeBack(instance);
    }

    private void StopWatching(SceneObject instance)
    {
        if (watchers.Remove(instance, out RoutineHandle? watcher))
            watcher?.Stop();
    }

    private void TakeBack(SceneObject? instance)
    {
        if (instance == null)
            return;

        StopWatching(instance);
        OnRecycle?.Invoke(instance);
        ForgetDestroyed();
        if (list.Count < size || list.Contains(instance))
            Park(instance);
        else
            EngineObject.Destroy(instance);
    }

    // Deactivating comes first: a copy's own hook may give it back from there.
    private void Park(SceneObject instance)
    {
        instance.Active = false;
        if (list.Contains(instance) || pool is not { } root)
            return;
        instance.Transform.SetParent(root.Transform, keepWorld: false);
        list.Add(instance);
    }

    private void ForgetDestroyed() => list.RemoveAll(EngineObject.Missing);
}
