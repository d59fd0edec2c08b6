using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Numbers the renderers and canvases below a root by their height, so that what stands lower is drawn in front.</summary>
public sealed class AutoSetSortingOrderByYOffset : Component
{
    private readonly List<Item> _items = [];
    private readonly HashSet<Component> _known = new(ReferenceEqualityComparer.Instance);
    private int _sortingOrderBase;
    private Transform? _objectRootTransform;
    private bool _freeze;
    private bool _objectNeedRefresh = true;
    private bool _needsNumbers;

    /// <summary>The order of the highest object.</summary>
    public int SortingOrderBase
    {
        set
        {
            _sortingOrderBase = value;
            _needsNumbers = true;
        }
    }

    /// <summary>Its own transform unless set.</summary>
    public Transform? ObjectRootTransform
    {
        set
        {
            _objectRootTransform = value;
            RefreshObjectCache();
        }
    }

    public bool Freeze { set => _freeze = value; }

    public override void Created() => _objectRootTransform ??= Transform;

    public override void EachFrame()
    {
        if (_freeze || _objectRootTransform == null)
            return;

        if (_objectNeedRefresh)
            Collect(_objectRootTransform.Owner);
        if (!Measure())
            CollectionsMarshal.AsSpan(_items).Sort();
        if (_needsNumbers)
            Number();
    }

    public override void Destroying()
    {
        _items.Clear();
        _known.Clear();
        _objectRootTransform = null;
    }

    public void RefreshObjectCache() => _objectNeedRefresh = true;

    /// <summary>Takes in an object that was made or moved here after the root was last searched.</summary>
    public void AddObject(SceneObject? obj)
    {
        if (obj == null)
            return;
        foreach (Renderer renderer in obj.GetAllBelow<Renderer>(inactive: true))
            Add(renderer);
        foreach (Canvas canvas in obj.GetAllBelow<Canvas>(inactive: true))
            Add(canvas);
    }

    /// <summary>Nothing needs to be done: a hidden object may keep its number, and a destroyed one is noticed.</summary>
    public void RemoveObject(SceneObject? obj)
    {
    }

    /// <summary>Below 0 when the first is drawn behind the second; 0 when either is destroyed.</summary>
    public int SortItems(Component? first, Component? second) => first == null || second == null
        ? 0
        : (HeightOf(second.Transform) + OffsetOf(second)).CompareTo(HeightOf(first.Transform) + OffsetOf(first));

    private static float OffsetOf(Component drawn) => drawn.Get<AutoSetSortingOrderOffsetHolder>()?.OffsetY ?? 0;

    private void Collect(SceneObject root)
    {
        _objectNeedRefresh = false;
        _items.Clear();
        _known.Clear();
        AddObject(root);
    }

    private void Add(Component drawn)
    {
        if (drawn.Owner == Owner)
            return;

        // A monster that walks in and out of the fog is added each time, and would use up the map's sorting orders.
        if (_known.Add(drawn))
            _items.Add(new Item { Drawn = drawn, Transform = drawn.Transform, Offset = OffsetOf(drawn), Arrival = _items.Count });
        else
            ReadOffsetAgain(drawn);
        _needsNumbers = true;
    }

    private void ReadOffsetAgain(Component drawn)
    {
        int index = _items.FindIndex(item => ReferenceEquals(item.Drawn, drawn));
        _items[index] = _items[index] with { Offset = OffsetOf(drawn) };
    }

    /// <summary>Reads all heights anew, and answers whether the items are still in order.</summary>
    private bool Measure()
    {
        bool isInOrder = true;
        Span<Item> items = CollectionsMarshal.AsSpan(_items);
        for (int i = 0; i < items.Length; i++)
        {
            ref Item item = ref items[i];
            _objectNeedRefresh |= item.Drawn == null;
            item.Height = HeightOf(item.Transform) + item.Offset;
            isInOrder &= i == 0 || items[i - 1].CompareTo(item) < 0;
        }
        _needsNumbers |= !isInOrder;
        return isInOrder;
    }

    // Not by way of the world: there every pan of the map would round the heights anew, and near neighbours would flicker.
    private float HeightOf(Transform transform)
    {
        Vector3 place = transform.LocalPosition;
        for (Transform? above = transform.Parent; !ReferenceEquals(above, _objectRootTransform); above = above.Parent)
        {
            if (above is null)
                return _objectRootTransform?.PointToLocal(place).Y ?? place.Y;
            place = above.LocalPosition + Vector3.Transform(place * above.LocalScale, above.LocalRotation);
        }
        return place.Y;
    }

    private void Number()
    {
        _needsNumbers = false;
        int order = _sortingOrderBase;
        foreach (ref Item item in CollectionsMarshal.AsSpan(_items))
        {
            (item.Drawn as Renderer)?.SortingOrder = order;
            (item.Drawn as Canvas)?.SortingOrder = order;
            order++;
        }
    }

    private struct Item : IComparable<Item>
    {
        public Component Drawn;
        public Transform Transform;
        public float Offset, Height;

        /// <summary>Settles ties.</summary>
        public int Arrival;

        public readonly int CompareTo(Item other) => Height != other.Height ? other.Height.CompareTo(Height) : Arrival - other.Arrival;
    }
}
