/// <summary>Five 64-bit numbers, mostly used as a sort key.</summary>
public struct Vector5Long
{
    public static readonly Comparison<Vector5Long> __SortAscendingCb = SortAscending;

    public long v1;
    public long v2;
    public long v3;
    public long v4;
    public long v5;

    /// <summary>-1, 0 or 1: by <see cref="v1"/>, then by <see cref="v2"/>, and so on.</summary>
    public static int SortAscending(Vector5Long x, Vector5Long y) =>
        Math.Sign((x.v1, x.v2, x.v3, x.v4, x.v5).CompareTo((y.v1, y.v2, y.v3, y.v4, y.v5)));
}
