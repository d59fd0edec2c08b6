/// <summary>What a <see cref="DatePicker"/> shows. Columns of the last three kinds stay empty.</summary>
public enum DateType
{
    _year,
    _month,
    _day,
    _hour,
    _minute,
    _second,
}
