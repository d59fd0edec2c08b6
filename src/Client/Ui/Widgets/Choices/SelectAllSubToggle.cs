using Engine.Scene;
using Engine.UI;

/// <summary>The mark of one row under a <see cref="SelectAllMainToggle"/>: the image beside it shows while the row is selected.</summary>
public sealed class SelectAllSubToggle : Component
{
    private SelectAllMainToggle? _mainToggle;
    private int _index = -1;

    public bool IsSelect
    {
        get;
        set
        {
            field = value;
            this.Get<Image>()?.IsEnabled = value;
        }
    }

    public override void Enabled() => InitUI();

    public void Init(int index, SelectAllMainToggle mainToggle)
    {
        _index = index;
        _mainToggle = mainToggle;
        mainToggle.SetSelectAllChangeCallback(index, OnMainToggleChange);
        InitUI();
    }

    public void InitUI()
    {
        if (_mainToggle != null)
            IsSelect = _mainToggle.IsSelect(_index);
    }

    /// <summary>For the row's click.</summary>
    public void ChangeSelect()
    {
        IsSelect = !IsSelect;
        _mainToggle?.OnSubToggleChange(_index);
    }

    /// <summary>A recycled row is still called for the indices that it had before.</summary>
    public void OnMainToggleChange(int index, bool isSelect)
    {
        if (index == _index)
            IsSelect = isSelect;
    }
}
