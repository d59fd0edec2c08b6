/// <summary>Does nothing; scripts may call or replace <see cref="X"/>.</summary>
public sealed class CLRGenericTypeHodler
{
    public static void X()
    {
    }
}
