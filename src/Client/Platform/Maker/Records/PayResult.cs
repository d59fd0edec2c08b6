namespace lorvansdk;

/// <summary>A payment, by the SDK's number and by the game's ("cp").</summary>
public sealed class PayResult
{
    public string? orderId;
    public string? cpOrderId;
    public string? extraParam;
}
