using Engine.Scene;

namespace Engine.UI;

/// <summary>A control that a click turns on and off: a check box or, in a <see cref="ToggleGroup"/>, a tab.</summary>
public class Toggle : Selectable, IPointerClick
{
    [Authored]
    private bool _isOn;

    [Authored]
    private ToggleGroup? _group;

    public bool IsOn
    {
        get => _isOn;
        set => Set(value, reports: true);
    }

    /// <summary>Active while the toggle is on.</summary>
    [Authored]
    public SceneObject? Mark { get; set; }

    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            _group?.Forget(this);
            _group = value;
            _group.OrNull()?.Note(this);
        }
    }

    /// <summary>Raised only for a real change. In a group, the one that goes off reports before the one that goes on.</summary>
    [Authored]
    public Signal<bool> Changed { get; } = new();

    public override void Enabled()
    {
        base.Enabled();
        _group.OrNull()?.Note(this);
        ShowMark();
    }

    public override void FirstFrame() => ShowMark();

    public override void Destroying() => _group?.Forget(this);

    public void SetSilently(bool isOn) => Set(isOn, reports: false);

    public virtual void PointerClick(PointerEvent pointer)
    {
        if (IsUsable && !(_isOn && _group is { IsLive: true, AllowsNone: false }))
            IsOn = !_isOn;
    }

    private void Set(bool isOn, bool reports)
    {
        if (isOn == _isOn)
            return;
        _isOn = isOn;
        ShowMark();
        _group.OrNull()?.Note(this);
        if (reports && _isOn == isOn)
            Changed.Invoke(isOn);
    }

    private void ShowMark()
    {
        if (Mark != null)
            Mark!.Active = _isOn;
    }
}
