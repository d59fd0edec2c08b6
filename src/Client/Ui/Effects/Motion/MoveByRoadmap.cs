/*
 * Steps through the points as a hand-written enumerator: each MoveNext writes one point to the
 * target and advances the index, with no blending between points.
 */
using System.Collections;
using System.Numerics;
using Engine.Scene;

/// <summary>Puts a transform on the next point of a list for each <see cref="MoveNext"/>.</summary>
public sealed class MoveByRoadmap : IEnumerator
{
    private readonly Transform? target;
    private readonly Vector3[]? roadmap;
    private readonly bool isLocal;
    private int index;

    /// <summary>
    /// Bad arguments are only logged here; the exception comes from the first MoveNext.
    /// </summary>
    public MoveByRoadmap(Transform? target, Vector3[]? roadmap, bool isLocal)
    {
        if (target == null || roadmap == null)
            Debug.LogError("Invalid Arguments.");
        this.target = target;
        this.roadmap = roadmap;
        this.isLocal = isLocal;
    }

    /// <summary>The index of the next point.</summary>
    public object Current => index;

    public bool MoveNext()
    {
        if (roadmap is null || target is null)
            throw new InvalidOperationException("The walk has no target or no roadmap.");
        // Three points give true three times, then false, and the target stays on the last one.
        if (index >= roadmap.Length)
            return false;

        if (isLocal)
            target.LocalPosition = roadmap[index++];
        else
            target.Position = roadmap[index++];
        return true;
    }

    /// <summary>
    /// Leaves the target where it is until the next MoveNext puts it on the first point.
    /// </summary>
    public void Reset() => index = 0;
}
