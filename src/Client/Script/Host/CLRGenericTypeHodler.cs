/// <summary>Does nothing.</summary>
[ForScripts]
public sealed class CLRGenericTypeHodler
{
    /// <summary>
    /// Static and without parameters, so a caller needs no instance.
    /// </summary>
    public static void X()
    {
    }
}
