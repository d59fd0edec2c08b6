using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>One tab of a <see cref="TabGroup"/>.</summary>
public sealed class TabButton : Component
{
    public Button button = null!;

    /// <summary>Shown while the tab is selected.</summary>
    public RectTransform? selectedImage;

    /// <summary>Whether a click runs the action given to <see cref="ChangeStats"/> instead of selecting.</summary>
    public bool onlyCallBack;

    /// <summary>Whether the button's own image turns invisible while the tab is selected.</summary>
    public bool isSpecial;

    private Action? onlyCall;
    private TabGroup? tabGroup;
    private int index;

    public override void Destroying() => onlyCall = null;

    public void Initialize(TabGroup tabGroup, int index)
    {
        this.tabGroup = tabGroup;
        this.index = index;
        selectedImage?.Owner.Active = index == tabGroup.SelectedIndex;
        button.Clicked.Remove(OnClick);
        button.Clicked.Add(OnClick);
    }

    public void ChangeStats(bool enabled, Action? onlyCall)
    {
        onlyCallBack = !enabled;
        this.onlyCall = enabled ? null : onlyCall;
    }

    public void OnClick()
    {
        if (onlyCallBack)
            onlyCall?.Invoke();
        else
            tabGroup?.SelectedIndex = index;
    }

    public void OnSpecial(bool isSet)
    {
        if (isSpecial)
            button.Get<OImage>()?.Color = Color.White.WithAlpha(isSet ? 0 : 1);
    }

    internal void Show(bool isSelected)
    {
        button.Interactable = !isSelected;
        selectedImage?.Owner.Active = isSelected;
        OnSpecial(isSelected);
    }
}
