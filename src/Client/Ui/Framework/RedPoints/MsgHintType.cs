/// <summary>The look of a red point.</summary>
public enum MsgHintType
{
    NormalRedPoint = 0,
    NewPoint = 1,
    UpPoint = 2,

    /// <summary>Keeps the picture that its template gives it.</summary>
    CustomPoint = 3,
}
