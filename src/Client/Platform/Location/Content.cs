/// <summary>The place that the geolocation service has found.</summary>
public sealed class Content
{
    public string? address;
    public Address_Detail? address_detail;
    public Point? point;
}
