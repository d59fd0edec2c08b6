using Engine;
using Engine.Scene;

/// <summary>A bar of tabs, of which the selected one is lit and takes no clicks.</summary>
public sealed class TabGroup : Component
{
    private const int None = -1;

    [Authored]
    private int _selectedIndex = None;

    /// <summary>Gets the new index.</summary>
    public Action<int>? onChanged { get; set; }

    [Authored("_buttons")]
    public TabButton?[] Buttons { get; set; } = [];

    public int ButtonCount => Buttons?.Length ?? 0;

    /// <summary>−1 for none, which any index without a tab becomes.</summary>
    public int SelectedIndex
    {
        get => _selectedIndex;
        set
        {
            int selected = value >= 0 && value < ButtonCount ? value : None;
            if (selected == _selectedIndex)
                return;

            _selectedIndex = selected;
            for (int index = 0; index < ButtonCount; index++)
                Buttons[index]?.Show(index == selected);

            onChanged?.Invoke(selected);
        }
    }

    public override void Created() => Initialize();

    public override void Destroying() => onChanged = null;

    public void Initialize()
    {
        for (int index = 0; index < ButtonCount; index++)
            Buttons[index]?.Initialize(this, index);
    }

    /// <summary>A tab that is switched off still takes clicks, but they only run the callback.</summary>
    public void SetInteractable(int index, bool enabled, Action? callBack)
    {
        if (index < 0 || index >= ButtonCount || Buttons[index] is not { } tab)
            return;

        tab.ChangeStats(enabled, callBack);
        tab.Get<UIButtonScale>()?.IsEnabled = enabled;
    }

    public void SetInteractable(bool enabled, Action? callBack)
    {
        for (int index = 0; index < ButtonCount; index++)
            SetInteractable(index, enabled, callBack);
    }
}
