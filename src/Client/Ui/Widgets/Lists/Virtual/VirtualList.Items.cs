using Engine.Scene;
using Engine.UI;

// The items that exist. The three elements always add up to the known sizes: those before them, their own, and those behind.
public sealed partial class VirtualList
{
    private readonly List<VirtualListItem> _items = [];
    private readonly List<float> _itemSizes = [];
    private Queue<VirtualListItem>[] _releasedItems = [];

    /// <param name="value">Where the window stands: 0 at the start, 1 at the end.</param>
    private void TryRequestItem(float value)
    {
        Insets padding = _layoutGroup.Padding;
        (int before, int after) = IsVertical ? (padding.Top, padding.Bottom) : (padding.Left, padding.Right);
        float first = SizeOf(_front);
        float last = first + SizeOf(_list);
        float view = ViewSize[(int)_axis];
        float windowStart = Math.Max(0, before + last + SizeOf(_behind) + after - view) * value - before;
        float windowEnd = windowStart + view;
        float margin = 2 * _itemDefaultSize;

        if (_items.Count == 0 || first > windowEnd || last < windowStart)
        {
            ReleaseAll();
            RequestFirstItem(value == 1 && AllowReverseRequest ? float.MaxValue : windowStart);
        }
        else if (first > windowStart - margin && _items[0].Index > 0)
        {
            RequestItem(isFront: true);
        }
        else if (last < windowEnd + margin && _items[^1].Index < ItemCount - 1)
        {
            RequestItem(isFront: false);
        }
    }

    private void RequestFirstItem(float position)
    {
        int index = 0;
        double front = 0;
        while (index < ItemCount - 1 && front + _itemSizes[index] < position)
        {
            front += _itemSizes[index];
            index++;
        }

        SetSizes((float)front, _itemSizes[index], (float)(SizeOf(_front) + SizeOf(_behind) - front - _itemSizes[index]));
        RequestItemInternal(index, liveIndex: 0);
    }

    private void RequestItem(bool isFront)
    {
        int index = isFront ? _items[0].Index - 1 : _items[^1].Index + 1;
        Grow(_list, _itemSizes[index]);
        Grow(isFront ? _front : _behind, -_itemSizes[index]);
        RequestItemInternal(index, liveIndex: isFront ? 0 : _items.Count);
        if (_items.Count > 1 && _items.Count >= ItemMaxInsCount)
            ReleaseItem(!isFront);
    }

    private void RequestItemInternal(int index, int liveIndex)
    {
        int template = SafelyGetItemTemplateIndex(index);
        VirtualListItem item = _releasedItems[template].TryDequeue(out VirtualListItem? parked) ? parked : CreatItem(template);
        item.Index = index;
        item.sceneObject.Name = $"{index}";
        item.sceneObject.Active = true;
        item.rectTransform.SiblingIndex = liveIndex == 0 ? 0 : int.MaxValue;
        _items.Insert(liveIndex, item);
        Notify(OnRequestItem, item);

        // The callback may have rebuilt the list.
        if (_items.Count > 0)
            Measure(item);
    }

    private void ReleaseItem(bool isFront)
    {
        VirtualListItem item = isFront ? _items[0] : _items[^1];
        _items.Remove(item);
        Grow(_list, -item.Size);
        Grow(isFront ? _front : _behind, item.Size);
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

    private void Measure(VirtualListItem? item)
    {
        if (item is null)
            return;

        item.CalculateSize(_spacing, IsVertical);
        Grow(_list, item.Size - _itemSizes[item.Index]);
        _itemSizes[item.Index] = item.Size;
    }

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
