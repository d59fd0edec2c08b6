/*
 * Keeps a run of live items around the window and lets three layout elements stand for the whole
 * length. TryRequestItem starts a new run when none is live or the run has left the window, and
 * otherwise adds one item at the front or the back. RequestItemInternal takes a parked item or
 * copies a template, lets the callback fill it, then has Measure correct the sizes. Released items
 * give their length to the element on their side and wait in a queue for reuse.
 */
using System.Numerics;
using Engine.Scene;
using Engine.UI;

// The items that exist. The three elements always add up to the known sizes: those before them, their own, and those behind.
public sealed partial class VirtualList
{
    /// <summary>
    /// Consecutive indices in ascending order, because items join and leave only at the two ends.
    /// </summary>
    private readonly List<VirtualListItem> _items = [];
    /// <summary>
    /// One entry per index, live or not; Measure replaces it with the real size once the item has
    /// been filled.
    /// </summary>
    private readonly List<float> _itemSizes = [];
    /// <summary>
    /// One queue per template, so a parked item returns only for the template it was copied from.
    /// </summary>
    private Queue<VirtualListItem>[] _releasedItems = [];

    /// <summary>
    /// Adds at most one item per call, and the front is tried before the back. With a window start
    /// of 500 and a margin of 100, a run that begins at 450 is extended in front, since 450 &gt;
    /// 400.
    /// </summary>
    private void TryRequestItem()
    {
        float first = SizeOf(_front);
        float last = first + SizeOf(_list);
        if (_items.Count == 0 || first > WindowEnd || last < WindowStart)
        {
            ReleaseAll();

            // A callback may have cleared the list.
            if (ItemCount > 0)
                RequestFirstItem(AllowReverseRequest && IsAtEnd ? float.MaxValue : WindowStart);
        }
        else if (first > WindowStart - Margin && _items[0].Index > 0)
        {
            RequestItem(isFront: true);
        }
        else if (last < WindowEnd + Margin && _items[^1].Index < ItemCount - 1)
        {
            RequestItem(isFront: false);
        }
    }

    /// <summary>
    /// Finds the first item whose end reaches the position. With three sizes of 100 and position
    /// 150, that is index 1 with 100 in front and 100 behind. float.MaxValue runs on to the last
    /// index.
    /// </summary>
    private void RequestFirstItem(float position)
    {
        int index = 0;
        double front = 0;
        while (index < ItemCount - 1 && front + _itemSizes[index] < position)
        {
            front += _itemSizes[index];
            index++;
        }

        // Relies on ReleaseAll having moved the live lengths into the front element, so that front
        // plus behind is the whole length.
        SetSizes((float)front, _itemSizes[index], (float)(SizeOf(_front) + SizeOf(_behind) - front - _itemSizes[index]));
        RequestItemInternal(index, liveIndex: 0);
    }

    private void RequestItem(bool isFront)
    {
        int index = isFront ? _items[0].Index - 1 : _items[^1].Index + 1;
        // The known size moves from the outer element to the list, which leaves the total
        // unchanged until Measure learns the real size.
        Grow(_list, _itemSizes[index]);
        Grow(isFront ? _front : _behind, -_itemSizes[index]);
        RequestItemInternal(index, liveIndex: isFront ? 0 : _items.Count);
        // ItemMaxInsCount is a soft limit: items within reach stay even above it, and one item is
        // always left.
        while (_items.Count > 1 && _items.Count >= ItemMaxInsCount && IsOutOfReach(!isFront))
            ReleaseItem(!isFront);
    }

    /// <summary>Whether the item at that end lies so far outside the window that the next step will not ask for it again.</summary>
    private bool IsOutOfReach(bool isFront) => isFront
        ? SizeOf(_front) + _items[0].Size <= WindowStart - Margin
        : SizeOf(_front) + SizeOf(_list) - _items[^1].Size >= WindowEnd + Margin;

    private void RequestItemInternal(int index, int liveIndex)
    {
        int template = SafelyGetItemTemplateIndex(index);
        VirtualListItem item = _releasedItems[template].TryDequeue(out VirtualListItem? parked) ? parked : CreatItem(template);
        item.Index = index;
        item.sceneObject.Name = $"{index}";
        item.sceneObject.Active = true;
        item.rectTransform.SiblingIndex = liveIndex == 0 ? 0 : int.MaxValue;
        _items.Insert(liveIndex, item);
        // Must precede Measure, because what the callback puts into the item can change its size.
        Notify(OnRequestItem, item);

        // The callback may have rebuilt the list, and filled it again.
        if (_items.Contains(item))
            Measure(item, isNewInFront: liveIndex == 0 && _items.Count > 1);
    }

    private void ReleaseItem(bool isFront)
    {
        VirtualListItem item = isFront ? _items[0] : _items[^1];
        _items.Remove(item);
        Grow(_list, -item.Size);
        Grow(isFront ? _front : _behind, item.Size);
        // The item has already left the run and the sizes are settled, but it is still active
        // while the callback sees it.
        Notify(OnReleaseItem, item);
        Park(item);
    }

    private void ReleaseAll()
    {
        while (_items.Count > 0)
            ReleaseItem(isFront: true);
    }

    private VirtualListItem CreatItem(int template) =>
        new((RectTransform)Copy(_itemTemplates[template], _list.Transform).Transform, template);

    private void Park(VirtualListItem item)
    {
        item.sceneObject.Active = false;
        _releasedItems[item.TemplateIndex].Enqueue(item);
    }

    /// <summary>Takes over the item's size, and keeps what the window shows where it is.</summary>
    private void Measure(VirtualListItem? item, bool isNewInFront = false)
    {
        if (item is null)
            return;

        item.CalculateSize(_spacing, IsVertical);
        float growth = item.Size - _itemSizes[item.Index];
        if (growth == 0)
            return;

        // Decided before the new size is stored, since EndOf must still add up the old one.
        bool growsTowardsStart = Scrolled > 0 && (isNewInFront || IsAtEnd || EndOf(item) - _spacing <= WindowStart);
        _itemSizes[item.Index] = item.Size;
        Grow(_list, growth);
        if (!growsTowardsStart)
            return;

        // The content needs its new length first, or the view would pull it back from beyond its end.
        ForceRebuildLayout();
        // If an item above the window turns out to be 130 long instead of 100, the content shifts
        // by 30 and the visible rows stay put.
        scrollRect.Content!.AnchoredPosition += IsVertical ? new Vector2(0, growth) : new Vector2(-growth, 0);
    }

    private float EndOf(VirtualListItem item)
    {
        float end = SizeOf(_front);
        for (int live = 0; live < _items.Count && _items[live].Index <= item.Index; live++)
            end += _itemSizes[_items[live].Index];

        return end;
    }

    /// <summary>
    /// Falls back to template 0 when there is no callback, when it throws, or when its answer is
    /// out of range.
    /// </summary>
    private int SafelyGetItemTemplateIndex(int index)
    {
        try
        {
            int template = GetItemTemplateIndex?.Invoke(index) ?? 0;
            if (template >= 0 && template < _itemTemplates.Length)
                return template;

            Fail($"[VirtualList] ItemTemplateIndex out of range. ItemTemplateIndex: {template}, Length: {_itemTemplates.Length}");
        }
        catch (Exception exception)
        {
            Fail(exception.ToString());
        }

        return 0;
    }

    /// <summary>
    /// An exception from the callback is reported here, so the caller can finish its bookkeeping.
    /// </summary>
    private void Notify(Action<VirtualListItem>? callback, VirtualListItem item)
    {
        try
        {
            callback?.Invoke(item);
        }
        catch (Exception exception)
        {
            Fail(exception.ToString());
        }
    }

    private float SizeOf(LayoutElement element) => (IsVertical ? element.PreferredHeight : element.PreferredWidth) ?? 0;

    /// <summary>
    /// Stops at zero, so rounding in repeated additions and subtractions can't leave a negative
    /// length.
    /// </summary>
    private void SetSize(LayoutElement element, float size)
    {
        if (IsVertical)
            element.PreferredHeight = Math.Max(0, size);
        else
            element.PreferredWidth = Math.Max(0, size);
    }

    private void SetSizes(float front, float list, float behind)
    {
        SetSize(_front, front);
        SetSize(_list, list);
        SetSize(_behind, behind);
    }

    private void Grow(LayoutElement element, float by) => SetSize(element, SizeOf(element) + by);
}
