/// <summary>Builds small integer arrays.</summary>
[ForScripts]
public sealed class GHvmHelper
{
    /// <summary>
    /// Allocates a new array on each call, so a caller may change the result without affecting
    /// another. The arguments are elements, never a length: CreateIntArr(7) gives one element with
    /// the value 7, not seven zeros.
    /// </summary>
    public static int[] CreateIntArr(int p1) => [p1];

    public static int[] CreateIntArr(int p1, int p2) => [p1, p2];

    public static int[] CreateIntArr(int p1, int p2, int p3) => [p1, p2, p3];

    public static int[] CreateIntArr(int p1, int p2, int p3, int p4) => [p1, p2, p3, p4];

    public static int[] CreateIntArr(int p1, int p2, int p3, int p4, int p5) => [p1, p2, p3, p4, p5];

    public static int[] CreateIntArr(int p1, int p2, int p3, int p4, int p5, int p6) => [p1, p2, p3, p4, p5, p6];

    public static int[] CreateIntArr(int p1, int p2, int p3, int p4, int p5, int p6, int p7) => [p1, p2, p3, p4, p5, p6, p7];

    public static int[] CreateIntArr(int p1, int p2, int p3, int p4, int p5, int p6, int p7, int p8) => [p1, p2, p3, p4, p5, p6, p7, p8];

    public static int[] CreateIntArr(int p1, int p2, int p3, int p4, int p5, int p6, int p7, int p8, int p9) =>
        [p1, p2, p3, p4, p5, p6, p7, p8, p9];

    /// <summary>
    /// Ten values are the limit. No overload takes params, so an eleventh argument does not
    /// compile.
    /// </summary>
    public static int[] CreateIntArr(int p1, int p2, int p3, int p4, int p5, int p6, int p7, int p8, int p9, int p10) =>
        [p1, p2, p3, p4, p5, p6, p7, p8, p9, p10];
}
