/*
 * Turns a vertical drag into steps of one year, month or day on the date that all wheels of a
 * group share. The group sets myGroup and then calls Init, which spawns the missing rows and fills
 * them; RefreshDateList reads the group, so that order matters. A drag step writes the new date
 * into the group and raises _onDateUpdate, on which the group refreshes each of its wheels, this
 * one included.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>One wheel of a <see cref="DatePickerGroup"/>: five values around the selected one, stepped by dragging.</summary>
public sealed class DatePicker : Component, IDragBegin, IDrag, IDragEnd
{
    private const int _itemNum = 5;
    private const int Centre = _itemNum / 2;

    public DateType _dateType;

    /// <summary>The template of a row, with a label "Text".</summary>
    public SceneObject _itemObj = null!;

    /// <summary>Gets the rows, and lays them out.</summary>
    public Transform _itemParent = null!;

    [NotAuthored]
    public DatePickerGroup myGroup = null!;

    /// <summary>
    /// In the order of the offsets −2 to 2, so index 2 holds the selected value.
    /// </summary>
    [Authored]
    private List<Text> _labels = [];

    private float oldDragPos;

    public event OnDateUpdate? _onDateUpdate;

    /// <summary>The pixels of travel for one step.</summary>
    private float _updateLength => ((RectTransform)_itemObj.Transform).Rect.Height * (this.GetAbove<Canvas>()?.ScaleFactor ?? 1);

    public override void Created() => _itemObj.Active = false;

    public void Init()
    {
        // The offset comes from the count, 0 giving −2 and 4 giving 2; a repeated Init finds five
        // labels and spawns none.
        while (_labels.Count < _itemNum)
            _labels.Add(LabelOf(SpawnItem(_labels.Count - Centre)));

        RefreshDateList();
    }

    public void RefreshDateList()
    {
        // Rows out of range go blank: with 1 January 2050 as both selection and maximum, a day
        // wheel shows 30, 31, 1 and two empty rows.
        foreach ((int row, Text label) in _labels.Index())
            label.Content = Stepped(row - Centre) is { } date ? $"{PartOf(date)}" : "";

        if (_dateType == DateType._year)
            myGroup.Y = _labels[Centre].Content;
        else if (_dateType == DateType._month)
            myGroup.M = _labels[Centre].Content;
        else if (_dateType == DateType._day)
            myGroup.D = _labels[Centre].Content;
    }

    /// <summary>
    /// Both ends count. Stepped passes bare dates because the selected one may carry a time: 15:00
    /// on the last day would otherwise lie beyond a maximum set at midnight.
    /// </summary>
    public bool IsInDate(DateTime date, DateTime min, DateTime max) => min <= date && date <= max;

    public void OnBeginDrag(PointerEvent eventData) => oldDragPos = eventData.PressPosition.Y;

    public void OnDrag(PointerEvent eventData) => UpdateSelectDate(eventData);

    void IDragBegin.DragBegin(PointerEvent pointer) => OnBeginDrag(pointer);

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);

    void IDragEnd.DragEnd(PointerEvent pointer)
    {
    }

    private static Text LabelOf(SceneObject row) => row.Transform.FindChild("Text")!.Get<Text>()!;

    private SceneObject SpawnItem(float offset)
    {
        SceneObject row = Copy(_itemObj, _itemParent);
        row.Active = true;
        row.Transform.LocalScale = Vector3.One;
        row.Transform.LocalRotation = Quaternion.Identity;
        ((RectTransform)row.Transform).AnchoredPosition3D = Vector3.Zero;
        // Direct neighbours shrink to 0.8 and the outer rows to 0.7; the centre keeps the
        // template's label scale.
        if (offset != 0)
            LabelOf(row).Transform.LocalScale = new Vector3(Math.Abs(offset) == 1 ? 0.8f : 0.7f);

        return row;
    }

    private void UpdateSelectDate(PointerEvent eventData)
    {
        float travel = eventData.Position.Y - oldDragPos;
        // One event makes one step at most, however far it travelled: with a step of 40, a travel
        // of 100 moves the date by one and the rest is dropped.
        if (Math.Abs(travel) < _updateLength || _dateType > DateType._day)
            return;

        myGroup.Type = (int)_dateType + 1;
        if (Stepped(travel > 0 ? 1 : -1) is not { } date)
            return;

        myGroup._selectDate = date;
        // Moved only after a successful step, so at the end of the range travel is still measured
        // from the last accepted position.
        oldDragPos = eventData.Position.Y;
        _onDateUpdate?.Invoke();
    }

    /// <summary>The selected date moved by that many units of this column; null outside the group's range of whole days.</summary>
    private DateTime? Stepped(int units) =>
        Moved(units) is { } date && IsInDate(date.Date, myGroup._minDate.Date, myGroup._maxDate.Date) ? date : null;

    private DateTime? Moved(int units)
    {
        try
        {
            // AddYears and AddMonths shorten the day where needed: 31 January plus one month is 28
            // or 29 February, and a step back from there gives the 28th or 29th, not the 31st.
            return _dateType switch
            {
                DateType._year => myGroup._selectDate.AddYears(units),
                DateType._month => myGroup._selectDate.AddMonths(units),
                DateType._day => myGroup._selectDate.AddDays(units),
                _ => null,
            };
        }
        catch (ArgumentOutOfRangeException)
        {
            // The calendar ends there.
            return null;
        }
    }

    private int PartOf(DateTime date) => _dateType switch
    {
        DateType._year => date.Year,
        DateType._month => date.Month,
        _ => date.Day,
    };
}
