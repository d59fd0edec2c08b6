using System.Numerics;
using Engine.Scene;

namespace Engine.Graphics;

/// <summary>
/// Finds everything that draws, with its canvas, masks and alpha, by one walk through all scenes, and puts it into the one order of
/// drawing. Nothing registers anywhere: whatever may change the result calls <see cref="MarkChanged"/>, and the walk is made again.
/// </summary>
internal static class DrawOrder
{
    private static readonly List<Transform> Roots = [];

    // In the order of the walk, one of each for every item.
    private static GrowingArray<DrawItem> _found;
    private static GrowingArray<object?> _sorters;
    private static GrowingArray<SortKey> _keys;

    private static GrowingArray<DrawItem> _items;
    private static GrowingArray<ClipArea> _clips;
    private static int _hierarchyVersion;
    private static int _nextIndex;
    private static bool _isChanged;

    /// <summary>What is drawn first stands first. Right after <see cref="Refresh"/>.</summary>
    public static ReadOnlySpan<DrawItem> Items => _items.Values;

    /// <summary>Outer areas stand before those inside them.</summary>
    public static ReadOnlySpan<ClipArea> Clips => _clips.Values;

    /// <summary>Grows with every walk.</summary>
    public static int Version { get; private set; }

    public static void MarkChanged() => _isChanged = true;

    /// <summary>Stores a value on which the order depends.</summary>
    public static void Set<T>(ref T stored, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(stored, value))
            MarkChanged();
        stored = value;
    }

    public static void Refresh()
    {
        if (!_isChanged && _hierarchyVersion == Transform.HierarchyVersion)
            return;

        _isChanged = false;
        _hierarchyVersion = Transform.HierarchyVersion;
        _nextIndex = 0;
        Version++;
        _items.Forget();
        _found.Forget();
        _sorters.Forget();
        _keys.Clear();
        _clips.Forget();
        SceneLoader.CollectRoots(Roots);
        foreach (Transform root in Roots)
            Walk(root, new DrawScope());
        Roots.Clear();
        Sort();
    }

    /// <summary>The next number in the order of the hierarchy.</summary>
    public static int NextHierarchyIndex() => _nextIndex++;

    public static void Add(Paint paint, in DrawScope scope, bool maskable = true, StencilStep stencil = StencilStep.Test)
    {
        paint.GroupAlpha = scope.Alpha;
        SceneObject owner = paint.Owner.Owner;
        int sceneLayer = scope.Space is null ? owner.Layer : 0;
        var state = new DrawState(scope.Space, sceneLayer, maskable ? scope.Clip : null, maskable ? scope.StencilDepth : 0, stencil);
        _found.Add(new DrawItem(paint, owner.Transform, state));
        _sorters.Add(scope.Sorter);

        int index = NextHierarchyIndex();
        (SortOrder outerOrder, int outerIndex) = scope.Group ?? (scope.SortOrder, index);
        _keys.Add(new SortKey(outerOrder.Value, outerIndex, scope.SortOrder.Value, index, QueueOf(paint, scope), Item: _keys.Count));
    }

    private static int QueueOf(Paint paint, in DrawScope scope) =>
        scope.StencilDepth > 0 ? scope.MaskQueue : paint.Material?.DrawQueue ?? ShaderSource.DefaultQueue;

    private static void Walk(Transform transform, DrawScope scope)
    {
        if (!transform.Owner.ActiveInScene || transform.LocalScale == Vector3.Zero)
            return;

        ReadOnlySpan<Component> components = transform.Owner.Components[1..];
        foreach (Component component in components)
            (component as IDrawSetting)?.Apply(ref scope);
        foreach (Component component in components)
        {
            if (component is IPainter painter && component.IsLive)
                painter.Submit(ref scope);
        }
        if (transform.ChildCount == 0)
            return;

        DrawScope below = scope with { ClipBelow = null, MaskBelow = null };
        if (scope is { ClipBelow: { } clip, Space: not null })
        {
            clip.Outer = scope.Clip;
            clip.Space = scope.Space;
            below.Clip = clip;
            _clips.Add(clip);
        }
        if (scope.MaskBelow is not null)
        {
            Add(scope.MaskBelow, scope, stencil: StencilStep.Raise);
            below.MaskQueue = QueueOf(scope.MaskBelow, scope);
            below.StencilDepth++;
        }
        foreach (Transform child in transform.Children)
            Walk(child, below);
        if (scope.MaskBelow is not null)
            Add(scope.MaskBelow, scope, stencil: StencilStep.Lower);
    }

    // First by sort order; then, within each run that belongs to one canvas or renderer, by the queues of the materials.
    private static void Sort()
    {
        Span<SortKey> keys = _keys.Values;
        ReadOnlySpan<object?> sorters = _sorters.Values;
        SortIfNeeded(keys);
        for (int i = 0, run = 0; i < keys.Length; i++)
        {
            if (i > 0 && !ReferenceEquals(sorters[keys[i].Item], sorters[keys[i - 1].Item]))
                run++;
            keys[i] = keys[i] with { Outer = run, OuterIndex = 0, Inner = keys[i].Queue, Index = i };
        }
        SortIfNeeded(keys);

        Span<DrawItem> sorted = _items.Append(keys.Length);
        for (int i = 0; i < keys.Length; i++)
            sorted[i] = _found.Values[keys[i].Item];
    }

    private static void SortIfNeeded(Span<SortKey> keys)
    {
        for (int i = 1; i < keys.Length; i++)
        {
            if (keys[i - 1].CompareTo(keys[i]) > 0)
            {
                keys.Sort();
                return;
            }
        }
    }

    /// <summary>It holds no reference, which makes it cheap to swap.</summary>
    /// <param name="Item">The place of its item and sorter among those found.</param>
    private readonly record struct SortKey(long Outer, int OuterIndex, long Inner, int Index, int Queue, int Item) : IComparable<SortKey>
    {
        public int CompareTo(SortKey other) =>
            Outer != other.Outer ? Outer.CompareTo(other.Outer) :
            OuterIndex != other.OuterIndex ? OuterIndex.CompareTo(other.OuterIndex) :
            Inner != other.Inner ? Inner.CompareTo(other.Inner) :
            Index.CompareTo(other.Index);
    }
}
