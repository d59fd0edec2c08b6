/// <summary>Three 64-bit numbers, mostly used as a sort key.</summary>
public struct Vector3Long
{
    public static readonly Comparison<Vector3Long> __SortAscendingCb = SortAscending;

    public long v1;
    public long v2;
    public long v3;

    /// <summary>-1, 0 or 1: by <see cref="v1"/>, then by <see cref="v2"/>, and so on.</summary>
    public static int SortAscending(Vector3Long x, Vector3Long y) =>
        Math.Sign((x.v1, x.v2, x.v3).CompareTo((y.v1, y.v2, y.v3)));
}
