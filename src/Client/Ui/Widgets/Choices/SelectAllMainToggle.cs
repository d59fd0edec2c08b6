using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>The "select all" toggle of a list. It owns the selection, which the rows' <see cref="SelectAllSubToggle"/>s mirror.</summary>
public sealed class SelectAllMainToggle : Component
{
    private readonly Dictionary<int, Action<int, bool>?> _selectAllChangeCallbackDict = [];
    private readonly HashSet<int> _selectIndexSet = [];
    private bool _hasInit, _changeSelectAllByItem;
    private int _wholeListLength;

    [Authored("_hideToggleIfEmptyList")]
    public bool HidesWhileEmpty { get; set; } = true;

    private Toggle Toggle => field ??= this.Get<Toggle>()!;

    public override void Created() => Init();

    public override void Destroying() => _selectAllChangeCallbackDict.Clear();

    public void Init()
    {
        if (!_hasInit)
            InitUI();

        _hasInit = true;
    }

    public void InitUI()
    {
        Toggle.Changed.Remove(OnSelectAllChange);
        Toggle.IsOn = false;
        Toggle.Changed.Add(OnSelectAllChange);
    }

    public void SetLength(int wholeListLength)
    {
        Init();
        _wholeListLength = wholeListLength;
        if (IsSelectAny())
        {
            // Rows that are gone do not count, and new ones are not selected.
            _selectIndexSet.RemoveWhere(index => index >= wholeListLength);
            SwitchByItem(IsSelectAny() && _selectIndexSet.Count == wholeListLength);
        }

        if (HidesWhileEmpty)
            SetActive(wholeListLength > 0);
    }

    public void SetActive(bool active) => Owner.Active = active;

    public void SetSelect(bool select) => Toggle.IsOn = select;

    public bool IsSelect(int index) => _selectIndexSet.Contains(index);

    public bool IsSelectAny() => _selectIndexSet.Count > 0;

    public bool IsSelectAll() => Toggle.IsOn;

    public void SetSelectAllChangeCallback(int index, Action<int, bool>? callback) => _selectAllChangeCallbackDict[index] = callback;

    /// <summary>That row has flipped.</summary>
    public void OnSubToggleChange(int index)
    {
        bool isAdded = _selectIndexSet.Add(index);
        if (!isAdded)
            _selectIndexSet.Remove(index);

        if (!isAdded || _selectIndexSet.Count == _wholeListLength)
            SwitchByItem(isAdded);
    }

    public void OnSelectAllChange(bool isOn)
    {
        // Only this change comes from a row. A listener that switches the toggle back means all rows.
        bool isByItem = _changeSelectAllByItem;
        _changeSelectAllByItem = false;
        if (!isByItem)
            SetSelectAllStatus(isOn);
    }

    public void SetSelectAllStatus(bool isSelected)
    {
        if (isSelected)
            _selectIndexSet.UnionWith(Enumerable.Range(0, Math.Max(0, _wholeListLength)));
        else
            _selectIndexSet.Clear();

        for (int index = 0; index < _wholeListLength; index++)
            _selectAllChangeCallbackDict.GetValueOrDefault(index)?.Invoke(index, isSelected);
    }

    /// <summary>Lets the toggle follow the rows, which themselves stay as they are.</summary>
    private void SwitchByItem(bool isOn)
    {
        _changeSelectAllByItem = true;
        Toggle.IsOn = isOn;
        _changeSelectAllByItem = false;
    }
}
