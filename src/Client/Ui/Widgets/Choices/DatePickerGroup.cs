using Engine.Scene;
using Engine.Time;

/// <summary>
/// A date that is picked with wheels, usually one each for year, month and day. It begins at today, or at the nearest day of its range.
/// </summary>
public sealed class DatePickerGroup : Component
{
    /// <summary>The date that was last picked in any group.</summary>
    public static DateTime _selectTime;

    public DateTime _minDate = new(1949, 1, 1), _maxDate = new(2050, 1, 1), _selectDate;
    public List<DatePicker> _datePickerList = [];

    /// <summary>What the last step tried to change: 1 year, 2 month, 3 day.</summary>
    public int Type = 1;

    /// <summary>The texts in the middle of the wheels.</summary>
    public string Y = "", M = "", D = "";

    // A window may have set the date before it shows the picker.
    public override void Created() => Init(_selectDate);

    public void Init() => Init(default);

    /// <param name="date">The default stands for a date that was never entered.</param>
    public void Init(DateTime date)
    {
        _selectDate = date == default ? NearestToToday() : date;
        foreach (DatePicker column in _datePickerList)
        {
            column.myGroup = this;
            column.Init();
            column._onDateUpdate -= onDateUpdate;
            column._onDateUpdate += onDateUpdate;
        }
    }

    /// <summary>Publishes the date and shows it on all wheels.</summary>
    public void onDateUpdate()
    {
        _selectTime = _selectDate;
        foreach (DatePicker column in _datePickerList)
            column.RefreshDateList();
    }

    private DateTime NearestToToday()
    {
        DateTime now = GameClock.LocalNow;
        return now.Date > _maxDate.Date ? _maxDate : now.Date < _minDate.Date ? _minDate : now;
    }
}
