/// <summary>Lets each choice of its page show in another widget.</summary>
public sealed class ChoicesDemo : ScriptComponent
{
    public TabGroup Tabs = null!;
    public SexClassify Sex = null!;
    public SelectAllMainToggle All = null!;
    public ProgressCompontent Progress = null!;
    public SwapToggle Swap = null!;
    public CombineSkillTemplateProperty Joint = null!;

    private SelectAllSubToggle[] _rows = [];
    /// <summary>
    /// Starts at -1, which no count can equal, so the first frame writes the bar and its text even
    /// when no row is selected.
    /// </summary>
    private int _shownCount = -1;

    public override void OnStart()
    {
        Tabs.onChanged = Sex.SetSex;
        Tabs.SetInteractable(2, enabled: false, () => GlobalScrollingTips.Instance.ShowTips("This tab only answers."));

        _rows = this.GetAllBelow<SelectAllSubToggle>();
        All.SetLength(_rows.Length);
        foreach (var (index, row) in _rows.Index())
            row.Init(index, All);

        // Needs at least one row below this object, since indexing an empty array throws.
        _rows[0].ChangeSelect();
        Swap.AddListener(ShowStars);
        ShowStars();
    }

    public override void OnFrame()
    {
        int count = _rows.Count(row => row.IsSelect);
        if (count == _shownCount)
            return;

        _shownCount = count;
        // The cast makes this a float division: 2 selected rows of 5 give 0.4, where whole numbers
        // would give 0.
        Progress.Progress!.FillAmount = (float)count / _rows.Length;
        Progress.Depict!.Content = $"{count} of {_rows.Length}";
    }

    private void ShowStars() => Joint.SetQualityImg(isAddQuality: true, Swap.isOn ? [3, 0, 5] : [4, 2, 6]);
}
