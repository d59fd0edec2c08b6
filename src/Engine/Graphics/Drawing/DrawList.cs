using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Scene;

namespace Engine.Graphics;

/// <summary>
/// The vertices and batches of everything in the <see cref="DrawOrder"/>; each camera draws the batches it sees. They are kept from frame
/// to frame: a move or a new mesh rewrites its own range, and only another order, material or number of triangles lays all out anew.
/// </summary>
internal sealed class DrawList : IMoveWatcher
{
    private static bool _batchesAreStale;

    private readonly BitSet _moved = new(), _rebased = new(), _remeshed = new();
    private readonly Queue<Paint> _cullChanges = [];

    // By slot, which is the place in the order. A move touches only the entry.
    private GrowingArray<DrawItem> _items;
    private GrowingArray<Entry> _entries;
    private int _orderVersion;

    public static DrawList Shared { get; } = new();

    public VertexStreams Vertices { get; } = new();

    public BatchList Batches { get; } = new();

    public static void MarkBatches() => _batchesAreStale = true;

    /// <summary>Stores a value on which the batches depend.</summary>
    public static void SetBatching<T>(ref T stored, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(stored, value))
            MarkBatches();
        stored = value;
    }

    public void Moved(int slot)
    {
        _rebased.Add(slot);
        _moved.Add(slot);
    }

    public void Shifted(int slot, Vector3 shift)
    {
        _entries.Values[slot].Shift = shift;
        _moved.Add(slot);
    }

    /// <summary>A paint of that object has other vertices, in the same triangles.</summary>
    public void MarkMesh(Transform transform)
    {
        if (ReferenceEquals(transform.Watcher, this))
        {
            _remeshed.Add(transform.WatcherSlot);
            _moved.Add(transform.WatcherSlot);
        }
    }

    /// <summary>The <see cref="IQuadSource"/> of that object has other quads.</summary>
    public void MarkMoved(Transform transform)
    {
        if (ReferenceEquals(transform.Watcher, this))
            _moved.Add(transform.WatcherSlot);
    }

    /// <summary>Catches up with the scene, and answers whether that changes what is drawn.</summary>
    public bool Build()
    {
        bool isReordered = FollowOrder();
        bool clipsChanged = RefreshClips();
        if (isReordered || (!DrawOrder.Clips.IsEmpty && (clipsChanged || _moved.Any)))
            Cull(everything: isReordered);

        bool changed = clipsChanged || _batchesAreStale;
        if (_batchesAreStale)
            LayOut();
        WriteMarked();
        changed |= MoveMarked();

        while (_cullChanges.TryDequeue(out Paint? paint))
            Guarded.Run(static paint => ((IPainter)paint.Owner).OnCulled(paint.IsCulled), paint, paint.Owner);
        return changed;
    }

    private static bool RefreshClips()
    {
        bool changed = false;
        foreach (ClipArea clip in DrawOrder.Clips)
        {
            clip.Refresh();
            changed |= clip.HasChanged;
        }
        return changed;
    }

    private bool FollowOrder()
    {
        DrawOrder.Refresh();
        bool isSame = _orderVersion == DrawOrder.Version || DrawOrder.Items.SequenceEqual(_items.Values);
        _orderVersion = DrawOrder.Version;
        if (isSame)
            return false;

        // Through the owner, because a plain transform hands its watcher on to the rectangle that replaces it.
        foreach (ref DrawItem item in _items.Values)
        {
            item.Transform.Watcher = null;
            item.Transform.Owner.Transform.Watcher = null;
        }
        _items.Forget();
        _items.Assign(DrawOrder.Items);
        _entries.Forget();
        Span<Entry> entries = _entries.Append(_items.Count);
        for (int slot = entries.Length - 1; slot >= 0; slot--)
        {
            Transform transform = _items.Values[slot].Transform;
            entries[slot] = new Entry(ReferenceEquals(transform.Watcher, this) ? transform.WatcherSlot : -1);
            transform.Watcher = this;
            transform.WatcherSlot = slot;
        }
        ResetMarks();
        MarkBatches();
        return true;
    }

    private void Cull(bool everything)
    {
        foreach (ref readonly DrawItem item in _items.Values)
        {
            ClipArea? clip = item.State.Clip;
            if (!everything && (clip is null || !clip.HasChanged && !_moved.Contains(item.Transform.WatcherSlot)))
                continue;
            if ((clip?.Excludes(item.Paint, item.Transform) ?? false) != item.Paint.IsCulled)
            {
                item.Paint.IsCulled = !item.Paint.IsCulled;
                _cullChanges.Enqueue(item.Paint);
            }
        }
    }

    private void LayOut()
    {
        Vertices.Clear();
        Batches.Clear();
        Span<Entry> entries = _entries.Values;
        for (int slot = 0; slot < entries.Length; slot++)
        {
            ref readonly DrawItem item = ref _items.Values[slot];
            ref Entry entry = ref entries[slot];
            Paint paint = item.Paint;
            entry.Basis = item.Transform.Basis(out entry.Shift);
            entry.VertexCount = paint.IsVisible ? paint.Vertices.Length : 0;
            if (entry.VertexCount == 0)
                continue;
            int unit = Batches.Add(item, Vertices.Indices.Length);
            bool withExtras = paint.Material!.Shader!.Source.ReadsExtras;
            entry.FirstVertex = Vertices.Append(paint.Vertices, paint.Indices, paint.Opacity, unit, withExtras);
            entry.IsPlain = !paint.StaysOnPixels && paint.QuadSource is null;
            Move(Vertices.Mover(), entry, slot, entry);
        }
        ResetMarks();
        _batchesAreStale = false;
    }

    private void ResetMarks()
    {
        _moved.Reset(_entries.Count);
        _rebased.Reset(_entries.Count);
        _remeshed.Reset(_entries.Count);
    }

    private void WriteMarked()
    {
        ReadOnlySpan<Entry> entries = _entries.Values;
        foreach (int first in _remeshed.Take())
        {
            for (int slot = first; slot >= 0; slot = entries[slot].NextOfObject)
            {
                Paint paint = _items.Values[slot].Paint;
                if (entries[slot].VertexCount > 0)
                    Vertices.Write(paint.Vertices, paint.Opacity, entries[slot].FirstVertex);
            }
        }
    }

    private bool MoveMarked()
    {
        Span<Entry> entries = _entries.Values;
        foreach (int first in _rebased.Take())
            entries[first].Basis = _items.Values[first].Transform.Basis(out entries[first].Shift);

        bool changed = false;
        VertexMover mover = Vertices.Mover();
        foreach (int first in _moved.Take())
        {
            for (int slot = first; slot >= 0; slot = entries[slot].NextOfObject)
            {
                ref readonly Entry entry = ref entries[slot];
                if (entry.VertexCount > 0)
                {
                    Move(mover, entry, slot, entries[first]);
                    changed = true;
                }
            }
        }
        if (changed)
            Vertices.Unsent |= Streams.Positions;
        return changed;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Move(in VertexMover mover, in Entry entry, int slot, in Entry firstOfObject)
    {
        ref readonly Matrix4x4 axes = ref firstOfObject.Basis!.LocalToWorld;
        Vector4 origin = VertexMover.Along(axes, axes.W, firstOfObject.Shift);
        if (entry.IsPlain)
            mover.Move(entry.FirstVertex, entry.VertexCount, axes, origin);
        else
            MoveSpecial(entry, slot, axes with { W = origin });
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private void MoveSpecial(in Entry entry, int slot, in Matrix4x4 world)
    {
        ref readonly DrawItem item = ref _items.Values[slot];
        if (item.Paint.QuadSource is { } source)
            Vertices.WriteFrom(source, entry.FirstVertex, entry.VertexCount, world, item.Paint.Opacity);
        else
            Vertices.Mover().Move(entry.FirstVertex, entry.VertexCount, world, item.State.Space!.OnWholePixel(world).W);
    }

    /// <param name="NextOfObject">A transform knows one slot; its other items follow from there. -1 ends the chain.</param>
    private record struct Entry(int NextOfObject)
    {
        /// <summary>With <see cref="Basis"/>, where the object is. Kept up to date in its first entry only.</summary>
        public Vector3 Shift;

        public Transform? Basis { get; set; }

        public int FirstVertex { get; set; }

        /// <summary>0 while the paint is not visible.</summary>
        public int VertexCount { get; set; }

        /// <summary>Neither snapped to pixels nor written by a quad source.</summary>
        public bool IsPlain { get; set; }
    }
}
