using System.Numerics;
using Engine.Tweening;

/// <summary>What all that moves over a map has in common.</summary>
internal static class Travel
{
    /// <summary>A hair lower on the map, so that whoever walks or rides is drawn in front of what stands on the same cell.</summary>
    public static readonly Vector3 InFront = new(0, -0.0001f, 0);

    /// <summary>Reports an even progress from 0 to 1.</summary>
    public static Tween Over(float seconds, Action<float> show) => Tween.Value(static () => 0f, show, 1f, seconds).Ease(Ease.Linear);

    /// <summary>Makes a new path the way ahead. A step that is under way is finished first, and the path joined from its cell.</summary>
    /// <param name="ahead">The cells still to walk; during a step the first is the one being entered.</param>
    public static void Redirect(List<CellPos> ahead, List<CellPos> path, CellPos standingOn, bool isStepping)
    {
        if (isStepping && ahead is [var entering, ..])
        {
            ahead.RemoveRange(1, ahead.Count - 1);
            path.RemoveRange(0, path.IndexOf(entering) + 1);
        }
        else
        {
            ahead.Clear();
            DropStart(path, standingOn);
        }
        ahead.AddRange(path);
    }

    public static void DropStart(List<CellPos> path, CellPos start)
    {
        if (path.Count > 0 && path[0] == start)
            path.RemoveAt(0);
    }
}
