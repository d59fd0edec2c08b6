using System.Diagnostics.CodeAnalysis;
using Engine.Scene;

namespace Engine;

/// <summary>
/// Base of scene objects, components and assets. A destroyed one equals <c>null</c> through <c>==</c>, yet its members still answer;
/// <c>is null</c>, <c>?.</c> and <c>??</c> do not see destruction.
/// </summary>
public abstract class EngineObject
{
    private static int _lastInstanceId;

    private volatile bool _isDestroyed;

    /// <summary>Unique in the process.</summary>
    public int InstanceId { get; private set; } = Interlocked.Increment(ref _lastInstanceId);

    public virtual string Name { get; set; } = "";

    internal bool IsDestroyed => _isDestroyed;

    /// <summary>Whether <see cref="Destroy"/> has named it for the end of this frame.</summary>
    internal bool IsMarkedForDestruction { get; set; }

    public static bool operator ==(EngineObject? left, EngineObject? right)
    {
        if (left is null)
            return right is null || right._isDestroyed;

        return right is null ? left._isDestroyed : ReferenceEquals(left, right);
    }

    public static bool operator !=(EngineObject? left, EngineObject? right) => !(left == right);

    /// <summary>The test for null or destroyed, for references typed as <c>object</c> or as an interface. Any thread.</summary>
    public static bool Missing([NotNullWhen(false)] object? value) => value is null or EngineObject { _isDestroyed: true };

    /// <summary>Destroys the object at the end of the frame in which that much scaled time has passed.</summary>
    public static void Destroy(EngineObject? target, float seconds = 0)
    {
        if (target != null)
            Destruction.Schedule(target, seconds);
    }

    /// <summary>Destroys the object inside the call.</summary>
    public static void DestroyNow(EngineObject? target)
    {
        if (target != null)
            target.RunDestruction();
    }

    /// <summary>
    /// Copies an object with all below it and their authored values, a component with its whole object, or an asset.
    /// The copy keeps its local placement and has its parent before the first hook runs, inside the call.
    /// </summary>
    public static T Copy<T>(T source, Transform? parent = null)
        where T : EngineObject
    {
        ArgumentNullException.ThrowIfNull(source);
        if ((source as SceneObject ?? (source as Component)?.Owner) is { } root)
            return (T)TreeCopier.Copy(root, source, parent);

        EngineObject copy = source.CopyAsset();
        copy.Name = source.Name + TreeCopier.NameSuffix;
        return (T)copy;
    }

    public sealed override bool Equals(object? obj) => ReferenceEquals(this, obj);

    public sealed override int GetHashCode() => InstanceId;

    public override string ToString() => $"{Name} ({GetType().Name})";

    internal virtual void RunDestruction()
    {
        SetDestroyed();
        ReleaseResources();
    }

    /// <summary>Where an asset frees what the collector does not. Runs once, when it is destroyed.</summary>
    internal virtual void ReleaseResources()
    {
    }

    /// <summary>The copy shares all that the asset holds; an asset whose content can change makes a deeper one.</summary>
    internal virtual EngineObject CopyAsset()
    {
        var copy = (EngineObject)MemberwiseClone();
        copy.InstanceId = Interlocked.Increment(ref _lastInstanceId);
        copy.IsMarkedForDestruction = false;
        return copy;
    }

    internal void SetDestroyed() => _isDestroyed = true;
}
