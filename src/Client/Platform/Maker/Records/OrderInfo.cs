namespace lorvansdk;

/// <summary>An order as the maker's SDK describes it.</summary>
[ForScripts]
public sealed class OrderInfo
{
    public string? goodsID;
    public string? goodsName;
    public string? goodsDesc;
    public string? quantifier;
    public string? cpOrderID;
    public string? callbackUrl;
    public string? extrasParams;
    public double price;
    public double amount;
    public int count;
}
