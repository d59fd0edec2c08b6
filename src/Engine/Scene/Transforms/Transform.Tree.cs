using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Scene;

public partial class Transform
{
    private Transform? _parent;
    private List<Transform>? _children;
    private int _lastKnownIndex;

    /// <summary>Setting it keeps the placement in the world.</summary>
    public Transform? Parent
    {
        get => _parent;
        set => SetParent(value);
    }

    public Transform Root => _parent is null ? this : _parent.Root;

    public int ChildCount => _children?.Count ?? 0;

    /// <summary>The place among the parent's children, or the scene's roots. A value beyond the ends means that end.</summary>
    public int SiblingIndex
    {
        get => Siblings is { } siblings && !IsDestroyed ? IndexIn(siblings) : _lastKnownIndex;
        set
        {
            if (Siblings is not { } siblings || IsDestroyed)
                return;

            int from = IndexIn(siblings);
            _lastKnownIndex = Math.Clamp(value, 0, siblings.Count - 1);
            if (from != _lastKnownIndex)
            {
                siblings.RemoveAt(from);
                siblings.Insert(_lastKnownIndex, this);
                NotifySiblingsChanged();
            }
        }
    }

    /// <summary>Grows whenever any object changes its parent, its place among siblings, its layer or whether it is active.</summary>
    internal static int HierarchyVersion { get; set; }

    /// <summary>Not to be held across anything that may change the tree.</summary>
    internal ReadOnlySpan<Transform> Children => CollectionsMarshal.AsSpan(_children);

    /// <summary>The scene of a top-level object; null for all others and for templates.</summary>
    internal LoadedScene? SceneOfRoot { get; private set; }

    private List<Transform>? Siblings => _parent is null ? SceneOfRoot?.RootTransforms : _parent._children;

    public Transform Child(int index) => _children is null ? throw new ArgumentOutOfRangeException(nameof(index)) : _children[index];

    /// <summary>The first object at that path of names below this one, active or not; an empty path is this one.</summary>
    public Transform? FindChild(string path) => path.Length == 0 ? this : SceneSearch.MatchChildren(this, path, activeOnly: false);

    /// <summary>Whether this is the given transform or lies anywhere below it.</summary>
    public bool IsBelow(Transform? ancestor) => ReferenceEquals(this, ancestor) || (_parent is not null && _parent.IsBelow(ancestor));

    /// <summary>Makes room, so that taking in that many children allocates nothing.</summary>
    public void ReserveChildren(int count)
    {
        _children ??= [];
        _children.EnsureCapacity(count);
    }

    public void MoveFirst() => SiblingIndex = 0;

    public void MoveLast() => SiblingIndex = int.MaxValue;

    /// <summary>Makes it the last child of the parent, or a top-level object; keeps either its world or its local values.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        parent = Living(parent);
        if (IsDestroyed || ReferenceEquals(parent, _parent))
            return;

        if (parent is not null && (parent.IsBelow(this) || (Owner.IsTemplate && !parent.Owner.IsTemplate)))
        {
            GameConsole.Error($"\"{Name}\" cannot go under \"{parent.Name}\": that lies below it, or it is a template.", this);
            return;
        }

        (Vector3 position, Quaternion rotation, Vector3 scale) = keepWorld ? (Position, Rotation, WorldScale) : default;
        LoadedScene? scene = parent is null ? Root.SceneOfRoot : null;
        Unlink();
        Link(parent, scene);
        if (keepWorld)
            SetWorldPlacement(position, rotation, scale);

        NotifyAncestryChanged();
        Owner.RefreshState();
    }

    /// <summary>Null for a destroyed transform; for a plain one that was replaced, its successor.</summary>
    internal static Transform? Living(Transform? transform) =>
        transform is null || transform.Owner.IsDestroyed ? null : transform.Owner.Transform;

    internal void SetWorldPlacement(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Position = position;
        Rotation = rotation;
        LocalScale = Divide(scale, _parent?.WorldScale ?? Vector3.One, _localScale);
    }

    internal void Link(Transform? parent, LoadedScene? scene)
    {
        _parent = parent;
        SceneOfRoot = scene;
        if (parent is not null)
            parent._children ??= [];

        _lastKnownIndex = Siblings?.Count ?? 0;
        Siblings?.Add(this);
        MarkMoved();
        FollowParentRect();
        NotifySiblingsChanged();
    }

    internal void MoveToScene(LoadedScene scene)
    {
        if (SceneOfRoot != scene)
        {
            Unlink();
            Link(null, scene);
        }
    }

    /// <summary>A destroyed tree stays whole and remembers its parent, so that its last values can still be read.</summary>
    internal void LeaveTree()
    {
        if (_parent is not { Owner.IsEnding: true })
            Unlink();
    }

    internal void TakePlaceOf(Transform old)
    {
        if (old.Siblings is { } siblings)
            siblings[old.IndexIn(siblings)] = this;

        _parent = old._parent;
        SceneOfRoot = old.SceneOfRoot;
        _children = old._children;
        old._children = null;
        old.MarkMoved();
        Watcher = old.Watcher;
        WatcherSlot = old.WatcherSlot;
        FollowParentRect();
        CopyPlacement(old);
        foreach (Transform child in Children)
        {
            child._parent = this;
            child.MarkMoved();
            child.FollowParentRect();
        }

        NotifySiblingsChanged();
    }

    internal void NotifySiblingsChanged()
    {
        HierarchyVersion++;
        if (_parent is not null)
        {
            foreach (Component component in _parent.Owner.Components)
                component.OnChildrenChanged();
        }
    }

    /// <summary>The parent, or its rectangle, is another.</summary>
    internal virtual void FollowParentRect()
    {
    }

    private void Unlink()
    {
        if (Siblings is { } siblings)
            siblings.RemoveAt(IndexIn(siblings));

        NotifySiblingsChanged();
    }

    private void NotifyAncestryChanged()
    {
        foreach (Component component in Owner.Components)
            component.OnAncestryChanged();

        foreach (Transform child in Children)
            child.NotifyAncestryChanged();
    }

    private int IndexIn(List<Transform> siblings)
    {
        if (_lastKnownIndex >= siblings.Count || !ReferenceEquals(siblings[_lastKnownIndex], this))
            _lastKnownIndex = siblings.IndexOf(this);

        return _lastKnownIndex;
    }
}
