using Engine.Scene;

namespace Engine.UI;

/// <summary>
/// Collects the rectangles whose layout is out of date and lays each out once a frame, outer ones first.
/// All widths of a tree are settled before its heights, because a text's height follows from its width.
/// </summary>
internal static class LayoutQueue
{
    /// <summary>Layouts that keep unsettling one another go on in the next frame.</summary>
    private const int MostRounds = 8;

    private static readonly HashSet<Transform> Pending = [];
    private static readonly List<(int Depth, Transform Root)> Round = [];
    private static bool _isFlushing;

    static LayoutQueue() => GameLoop.Resetting += Pending.Clear;

    /// <summary>Notes that what an object holds has changed. That concerns the groups above it as far as they ask for its size.</summary>
    public static void Mark(Transform? changed)
    {
        if (changed is not { Owner.ActiveInScene: true })
            return;

        while (changed.Parent is { } parent && parent.GetEnabled<LayoutGroup>() is { } group
            && (group is StackLayout { UsePreferredSizes: true } || changed.GetEnabled<FitToContent>() is not null))
        {
            changed = parent;
        }
        if (LaysOut(changed))
            Pending.Add(changed);
    }

    public static void Flush()
    {
        if (_isFlushing || Pending.Count == 0)
            return;

        _isFlushing = true;
        for (int round = 0; round < MostRounds && Pending.Count > 0; round++)
        {
            foreach (Transform root in Pending)
                Round.Add((DepthOf(root), root));
            Round.Sort(static (a, b) => a.Depth - b.Depth);
            foreach (var (_, root) in Round)
            {
                if (Pending.Remove(root) && root.Owner.ActiveInScene)
                    Guarded.Run(static root => Rebuild(root, wholeTree: false), root, root);
            }
            Round.Clear();
        }
        _isFlushing = false;
    }

    public static void Rebuild(Transform root, bool wholeTree)
    {
        Arrange(root, 0, wholeTree);
        Arrange(root, 1, wholeTree);
    }

    /// <summary>The preferred size of an object's group, else of its graphic: an image beside a group is only its background.</summary>
    public static float? ContentSize(Transform target, int axis)
    {
        IPreferredSize? content = target.GetEnabled<LayoutGroup>() ?? target.GetEnabled<IPreferredSize>();
        return content is Image { ActiveSprite: null } ? null : axis == 0 ? content?.PreferredWidth : content?.PreferredHeight;
    }

    private static void Arrange(Transform target, int axis, bool wholeTree)
    {
        target.GetEnabled<FitToContent>()?.Fit(axis);
        LayoutGroup? group = target.GetEnabled<LayoutGroup>();
        group?.Arrange(axis);
        for (int i = 0; i < target.ChildCount && (group is not null || wholeTree); i++)
        {
            Transform child = target.Child(i);
            if (child.Owner.Active && (wholeTree || LaysOut(child)))
                Arrange(child, axis, wholeTree);
        }

        // The sizes just written have marked it again.
        if (axis == 1)
            Pending.Remove(target);
    }

    private static bool LaysOut(Transform target) =>
        target.GetEnabled<LayoutGroup>() is not null || target.GetEnabled<FitToContent>() is not null;

    private static int DepthOf(Transform target) => target.Parent is { } parent ? DepthOf(parent) + 1 : 0;
}
