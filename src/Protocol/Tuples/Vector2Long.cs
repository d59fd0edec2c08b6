/// <summary>Two 64-bit numbers, mostly used as a sort key.</summary>
public struct Vector2Long
{
    public static readonly Comparison<Vector2Long> __SortAscendingCb = SortAscending;

    public long v1;
    public long v2;

    /// <summary>-1, 0 or 1: by <see cref="v1"/>, then by <see cref="v2"/>.</summary>
    public static int SortAscending(Vector2Long x, Vector2Long y) => Math.Sign((x.v1, x.v2).CompareTo((y.v1, y.v2)));
}
