using System.Collections;
using System.Numerics;
using Engine;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Makes a list of any length of the scroll view beside it, for items that are measured only once they are filled. Those near the window
/// exist, two spacers stand in for the rest, and each step brings in one more. The content needs a row or column layout and must grow.
/// </summary>
public sealed partial class VirtualList : Component
{
    private const float ShortestInterval = 0.02f;

    /// <summary>The places in a very long list are no more exact than that.</summary>
    private const float EndTolerance = 1;

    /// <summary>Fills an item, whose index is set.</summary>
    public Action<VirtualListItem>? OnRequestItem;
    public Action<VirtualListItem>? OnReleaseItem;

    /// <summary>The template for an index; needed when there are several.</summary>
    public Func<int, int>? GetItemTemplateIndex;

    [Authored]
    private SceneObject[] _itemTemplates = new SceneObject[1];

    // A copy gets copies of them, which it must be able to remove.
    [Authored]
    private LayoutElement _front = null!, _list = null!, _behind = null!;

    private readonly HashSet<int> _sizeChangingItems = [];
    private StackLayout _layoutGroup = null!;
    private RoutineHandle? _steps;
    private float _itemDefaultSize, _spacing;

    // How far the window was from the start when the list was rebuilt; 0 once that has been looked at.
    private float _scrolledBefore;
    private bool _initialized, _error;
    private Axis _axis = Axis.Vertical;

    public enum Axis { Horizontal, Vertical }

    /// <summary>Seconds between two steps.</summary>
    [Authored]
    public float RequestInterval { get; set; } = 0.05f;

    /// <summary>When that many items exist, each new one releases those at the other end, as far as the window does not need them.</summary>
    [Authored]
    public int ItemMaxInsCount { get; set; } = 20;

    /// <summary>Whether a list that stands at its very end is filled from the last item upwards.</summary>
    [Authored]
    public bool AllowReverseRequest { get; set; }

    public int ItemCount { get; private set; }

    public ScrollView scrollRect => field ??= this.Get<ScrollView>()!;

    private bool IsVertical => _axis == Axis.Vertical;

    /// <summary>How far the window is from the start of the content.</summary>
    private float Scrolled => Range * (IsVertical ? 1 - scrollRect.VerticalPosition : scrollRect.HorizontalPosition);

    /// <summary>How far it can scroll.</summary>
    private float Range => Math.Max(0, scrollRect.Content!.Rect.Size[(int)_axis] - ViewSize[(int)_axis]);

    /// <summary>How far the window is from the first item.</summary>
    private float WindowStart => Scrolled - (IsVertical ? _layoutGroup.Padding.Top : _layoutGroup.Padding.Left);

    private float WindowEnd => WindowStart + ViewSize[(int)_axis];

    /// <summary>By the items there are now, which the content may not have room for until the next layout.</summary>
    private bool IsAtEnd
    {
        get
        {
            float length = SizeOf(_front) + SizeOf(_list) + SizeOf(_behind);
            float end = length + (IsVertical ? _layoutGroup.Padding.Bottom : _layoutGroup.Padding.Right);
            return Scrolled > 0 && end - WindowEnd < EndTolerance;
        }
    }

    /// <summary>As far beyond the window there are items, so that a short scroll shows no gap.</summary>
    private float Margin => 2 * _itemDefaultSize;

    private Vector2 ViewSize => (scrollRect.Viewport != null ? scrollRect.Viewport : (RectTransform)Transform).Rect.Size;

    /// <summary>A copy of a list has the rows of its model, but not their data.</summary>
    public override void Created()
    {
        if (!_initialized)
            RemoveCopiedParts();
    }

    public override void Enabled() => _steps = RunRoutine(OnUpdate());

    public override void Disabled() => EndRoutine(_steps);

    public override void SizeChanged()
    {
        if (_initialized)
            OnListSizeChanged();
    }

    public override void Destroying()
    {
        OnRequestItem = null;
        OnReleaseItem = null;
        GetItemTemplateIndex = null;
    }

    /// <summary>Only before the first item is shown.</summary>
    public void SetItemTemplates(SceneObject[]? templates)
    {
        if (_initialized)
            Debug.LogError("[VirtualList] Call SetItemTemplates is not allowed After Warmup.");
        else if (templates is null)
            Debug.LogError("[VirtualList] ItemTemplates cannot be null.");
        else
            _itemTemplates = templates;
    }

    /// <summary>Begins anew with that many items. It also lets a list go on that a failed callback has stopped.</summary>
    public void Rebuild(int itemCount)
    {
        if (_initialized)
        {
            _scrolledBefore = Math.Max(_scrolledBefore, Scrolled);
            ReleaseAll();
            _itemSizes.Clear();
            SetSizes(front: 0, list: 0, behind: 0);
            TakeOverSpacing();
            OnListSizeChanged();
        }

        // Only now: a callback may have added items to those that went.
        ItemCount = 0;
        _error = false;
        AddItems(itemCount);

        // An emptied list may be filled anew in the same frame, so that one is looked at in the next step.
        if (itemCount > 0)
            StayWithinReach();
    }

    public void ClearList() => Rebuild(0);

    public void AddItems(int count)
    {
        count = Math.Max(0, count);
        ItemCount += count;
        if (!_initialized)
            return;

        _itemSizes.AddRange(Enumerable.Repeat(_itemDefaultSize, count));
        Grow(_behind, _itemDefaultSize * count);
    }

    /// <summary>Brings in at once what the window needs, instead of one item in each step.</summary>
    public void Fill()
    {
        for (int before = -1; before < _items.Count;)
        {
            before = _items.Count;
            Advance();
        }
    }

    public void ForceRebuildLayout() => LayoutGroup.RebuildNow(scrollRect.Content);

    /// <summary>While set, that item is measured in every step.</summary>
    public void NotifyItemSizeChanging(int index, bool isChanging)
    {
        if (!isChanging)
            _sizeChangingItems.Remove(index);
        else if (index >= 0 && index < ItemCount)
            _sizeChangingItems.Add(index);
    }

    public void NotifyItemSizeChanged(SceneObject sceneObject) => Measure(_items.Find(item => item.sceneObject == sceneObject));

    public void NotifyItemSizeChanged(int index) => Measure(_items.Find(item => item.Index == index));

    /// <summary>Goes to the end of a list that has become too short for the place where the window was.</summary>
    private void StayWithinReach()
    {
        if (_scrolledBefore == 0)
            return;

        ForceRebuildLayout();
        bool isWithinReach = _scrolledBefore <= Range;
        _scrolledBefore = 0;
        if (isWithinReach)
            return;

        if (IsVertical)
            scrollRect.VerticalPosition = 0;
        else
            scrollRect.HorizontalPosition = 1;
    }

    private IEnumerator OnUpdate()
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(Math.Max(RequestInterval, ShortestInterval));
            Advance();
        }
    }

    private void Advance()
    {
        if (!_error && !_initialized && ItemCount > 0)
            Initialize();

        if (_initialized)
            StayWithinReach();
        if (_error || !_initialized || ItemCount == 0)
            return;

        foreach (VirtualListItem item in _items)
        {
            if (_sizeChangingItems.Contains(item.Index))
                Measure(item);
        }

        TryRequestItem();
    }

    private void Initialize()
    {
        if (GetItemTemplateIndex is null && _itemTemplates.Length > 1)
        {
            Fail("[VirtualList] Must call RegGetItemTemplateIndex.");
            return;
        }

        _layoutGroup = scrollRect.Content!.Get<StackLayout>()!;
        _axis = _layoutGroup is ColumnLayout ? Axis.Vertical : Axis.Horizontal;
        RemoveCopiedParts();
        _front = CreatLayoutElement("Front");
        _list = CreatLayoutElement("InnerList");
        _behind = CreatLayoutElement("Behind");
        OnListSizeChanged();
        TransformLayoutGroup();

        _releasedItems = [.. _itemTemplates.Select(_ => new Queue<VirtualListItem>())];
        VirtualListItem sample = CreatItem(0);
        sample.CalculateSize(_spacing, IsVertical);
        _itemDefaultSize = sample.Size;
        Park(sample);

        _initialized = true;
        Rebuild(ItemCount);
    }

    private LayoutElement CreatLayoutElement(string name)
    {
        var element = new SceneObject(name, typeof(RectTransform)).Add<LayoutElement>();
        element.Transform.SetParent(scrollRect.Content, keepWorld: false);
        return element;
    }

    private void RemoveCopiedParts()
    {
        if (_list == null)
            return;

        StackLayout content = scrollRect.Content!.Get<StackLayout>()!;
        if (content.Spacing == 0)
            content.Spacing = _list.Get<StackLayout>()!.Spacing;

        DestroyNow(_front.Owner);
        DestroyNow(_list.Owner);
        DestroyNow(_behind.Owner);
    }

    private void TransformLayoutGroup()
    {
        StackLayout inner = IsVertical ? _list.Owner.Add<ColumnLayout>() : _list.Owner.Add<RowLayout>();
        inner.ChildAlignment = _layoutGroup.ChildAlignment;
        inner.ExpandWidth = _layoutGroup.ExpandWidth;
        inner.ExpandHeight = _layoutGroup.ExpandHeight;
        TakeOverSpacing();
    }

    /// <summary>The inner list has the spacing, so that the spacers sit flush. Scripts may have given the content another since.</summary>
    private void TakeOverSpacing()
    {
        if (_layoutGroup.Spacing == 0)
            return;

        _itemDefaultSize += _layoutGroup.Spacing - _spacing;
        _spacing = _layoutGroup.Spacing;
        _list.Get<StackLayout>()!.Spacing = _spacing;
        _layoutGroup.Spacing = 0;
    }

    private void OnListSizeChanged()
    {
        Insets padding = _layoutGroup.Padding;
        foreach (LayoutElement element in (ReadOnlySpan<LayoutElement>)[_front, _list, _behind])
        {
            if (IsVertical)
                element.PreferredWidth = ViewSize.X - padding.Left - padding.Right;
            else
                element.PreferredHeight = ViewSize.Y - padding.Top - padding.Bottom;
        }
    }

    private void Fail(string message)
    {
        Debug.LogError(message);
        _error = true;
    }
}
