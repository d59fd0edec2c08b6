using Engine.Input;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Shows one of several options, and on a click all of them in a panel. A press elsewhere or Escape closes the panel.</summary>
public class Dropdown : Selectable, IPointerClick
{
    private const int PanelOrder = 30000;

    [Authored]
    private List<Toggle> _items = [];

    [Authored]
    private List<string> _options = [];

    [Authored]
    private int _index;

    /// <summary>Setting them keeps the index, as far as there are that many.</summary>
    public IReadOnlyList<string> Options
    {
        get => _options;
        set
        {
            Close();
            _options = [.. value];
            ShowCaption();
        }
    }

    /// <summary>−1 chooses nothing.</summary>
    public int Index
    {
        get => Math.Min(_index, _options.Count - 1);
        set
        {
            int before = Index;
            _index = _options.Count > 0 ? Math.Clamp(value, -1, _options.Count - 1) : _index;
            ShowCaption();
            if (Index != before)
                Changed.Invoke(Index);
        }
    }

    [Authored]
    public Text? Caption { get; set; }

    /// <summary>An inactive object below the dropdown. While open it lies above the rest of its canvas, outside all masks.</summary>
    [Authored]
    public RectTransform? Panel { get; set; }

    /// <summary>The model of the panel's rows, with a text below it; its parent's layout group places the copies.</summary>
    [Authored]
    public Toggle? Item { get; set; }

    [Authored]
    public Signal<int> Changed { get; } = new();

    [Authored]
    public bool IsOpen { get; private set; }

    /// <summary>The copy of an open one has its rows too, but they do nothing.</summary>
    public override void Created() => Close();

    public override void Enabled()
    {
        base.Enabled();
        ShowCaption();
    }

    public override void EachFrame()
    {
        if (IsOpen && (Keys.WentDown(Key.Escape) || !IsUsable || Selected?.Transform.IsBelow(Transform) != true))
            Close();
    }

    public override void Disabled()
    {
        base.Disabled();
        Close();
    }

    public virtual void PointerClick(PointerEvent pointer)
    {
        if (IsOpen)
            Close();
        else
            Open();
    }

    public void Open()
    {
        if (IsOpen || !IsUsable || Missing(Panel) || Missing(Item))
            return;

        IsOpen = true;
        Selected = this;
        Item.Owner.Active = false;
        for (int index = 0; index < _options.Count; index++)
            _items.Add(MakeItem(Item, index));

        Canvas canvas = Panel.GetOrAdd<Canvas>();
        canvas.SortingLayer = this.GetAbove<Canvas>()?.SortingLayer ?? canvas.SortingLayer;
        (canvas.OverrideSorting, canvas.SortingOrder) = (true, PanelOrder);
        Panel.GetOrAdd<CanvasInput>();
        Panel.Owner.Active = true;
    }

    public void Close()
    {
        if (!IsOpen)
            return;

        IsOpen = false;
        Panel?.Owner.Active = false;
        foreach (Toggle item in _items)
        {
            item.Owner.Active = false;
            Destroy(item.Owner);
        }
        _items.Clear();
    }

    private Toggle MakeItem(Toggle model, int index)
    {
        Toggle item = Copy(model.Owner, model.Transform.Parent).Get<Toggle>()!;
        item.GetBelow<Text>(inactive: true)?.Content = _options[index];
        item.SetSilently(index == Index);
        item.Changed.Add(_ =>
        {
            Close();
            Index = index;
        });
        item.Owner.Active = true;
        return item;
    }

    private void ShowCaption() => Caption?.Content = Index >= 0 ? _options[Index] : "";
}
