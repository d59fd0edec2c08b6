using System.Collections;
using System.Numerics;
using Engine;
using Engine.Scene;

/// <summary>
/// Stands for a copy of a template that is loaded when it is first needed, and keeps what it is told until then.
/// Position and rotation that were given early count only together with a parent.
/// </summary>
public sealed class SceneObjectProxy(string path)
{
    public static readonly Vector3 Unassigned = new(-10000);

    private Vector3 mPosition = Unassigned, mEulerAngles = Unassigned;
    private GameAssetRequest? request;
    private Transform? mParent;
    private bool mWorldPositionStays, active;

    /// <summary>Stands for the load that runs. The request cannot: all loads of one path share it.</summary>
    private object? _load;

    public SceneObject? sceneObject { get; private set; }

    public bool activeSelf => sceneObject != null ? sceneObject.Active : active;

    public Vector3 position
    {
        set
        {
            mPosition = value;
            if (sceneObject != null)
                sceneObject.Transform.Position = value;
        }
    }

    public Vector3 eulerAngles
    {
        set
        {
            mEulerAngles = value;
            if (sceneObject != null)
                sceneObject.Transform.EulerAngles = value;
        }
    }

    /// <summary>Loads once, also when that fails; <see cref="Destroy"/> allows the next load.</summary>
    public void Load()
    {
        if (request == null)
            RoutineProxy.Start(LoadAsync());
    }

    public IEnumerator LoadAsync()
    {
        if (request != null)
            yield break;

        object load = new object();
        _load = load;
        request = GameAssets.LoadAsync<SceneObject>(path);
        try
        {
            while (_load == load && request!.MoveNext())
                yield return null;
            if (_load == load)
                Finish(request!.asset as SceneObject);
        }
        finally
        {
            // Stopped from outside, as by a change of scene: the next load starts afresh.
            if (_load == load)
                Release();
        }
    }

    /// <summary>Loads, and ends when the object exists or the load has ended without it.</summary>
    public IEnumerator WaitforForLoad()
    {
        Load();
        while (_load != null)
            yield return null;
    }

    public void SetActive(bool value)
    {
        active = value;
        if (sceneObject != null)
            sceneObject.Active = value;
        else if (value)
            Load();
    }

    public void SetParent(Transform? parent) => SetParent(parent, true);

    public void SetParent(Transform? parent, bool worldPositionStays)
    {
        if (sceneObject != null)
        {
            sceneObject.Transform.SetParent(parent, worldPositionStays);
            return;
        }

        mParent = parent;
        mWorldPositionStays = worldPositionStays;
        if (worldPositionStays || parent == null)
            return;
        if (mPosition != Unassigned)
            mPosition = parent.PointToWorld(mPosition);
        if (mEulerAngles != Unassigned)
            mEulerAngles = parent.OffsetToWorld(mEulerAngles);
    }

    public void Destroy()
    {
        EngineObject.Destroy(sceneObject);
        sceneObject = null;
        mParent = null;
        Release();
    }

    private void Release()
    {
        request?.Unload();
        request = null;
        _load = null;
    }

    private void Finish(SceneObject? template)
    {
        _load = null;
        if (template == null)
        {
            Debug.LogError("Load assets failed. Path:" + path);
            return;
        }

        SceneObject copy = EngineObject.Copy(template);
        sceneObject = copy;
        copy.Active = active;
        if (mParent == null)
            return;

        copy.Transform.SetParent(mParent, mWorldPositionStays);
        if (mPosition != Unassigned)
            copy.Transform.Position = mPosition;
        if (mEulerAngles != Unassigned)
            copy.Transform.EulerAngles = mEulerAngles;
    }
}
