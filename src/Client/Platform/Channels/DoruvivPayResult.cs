/// <summary>How a payment through WeChat or QQ ended.</summary>
public static class DoruvivPayResult
{
    public const int Success = 0;
    public const int Cancel = -1;
    public const int Error = -2;
    public const int TokenInvalid = -3;
}
