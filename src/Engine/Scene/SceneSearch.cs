/*
 * Match uses up one name of the path and hands the rest to MatchChildren, which calls Match on
 * each child in sibling order, so a dead end under one object still leaves later namesakes to try.
 */
namespace Engine.Scene;

/// <summary>Finds objects by name and path, depth first.</summary>
internal static class SceneSearch
{
    /// <summary>The path may begin at any depth, unless it begins with "/".</summary>
    public static SceneObject? Find(string path)
    {
        bool isRooted = path.StartsWith('/');
        foreach (SceneObject root in SceneLoader.AllRoots())
        {
            Transform? found = isRooted ? Match(root.Transform, path.AsSpan(1), activeOnly: true) : MatchAnywhere(root.Transform, path);
            if (found is not null)
                return found.Owner;
        }

        return null;
    }

    public static Transform? MatchChildren(Transform parent, ReadOnlySpan<char> path, bool activeOnly)
    {
        foreach (Transform child in parent.Children)
        {
            if (Match(child, path, activeOnly) is { } found)
                return found;
        }

        return null;
    }

    private static Transform? Match(Transform candidate, ReadOnlySpan<char> path, bool activeOnly)
    {
        string name = candidate.Owner.Name;
        if ((activeOnly && !candidate.Owner.ActiveInScene) || !path.StartsWith(name))
            return null;

        // The name is a prefix of the path here, so unequal lengths mean a longer path and keep
        // the index below in range.
        if (path.Length == name.Length)
            return candidate;

        // For an object named "Arm", "Arm/Hand" goes on with "Hand", but "Army" fails at the "y".
        return path[name.Length] == '/' ? MatchChildren(candidate, path[(name.Length + 1)..], activeOnly) : null;
    }

    private static Transform? MatchAnywhere(Transform candidate, string path)
    {
        Transform? found = Match(candidate, path, activeOnly: true);
        // Nothing below an inactive object is active in the scene, so its whole branch is skipped.
        for (int i = 0; found is null && candidate.Owner.ActiveInScene && i < candidate.ChildCount; i++)
            found = MatchAnywhere(candidate.Child(i), path);

        return found;
    }
}
