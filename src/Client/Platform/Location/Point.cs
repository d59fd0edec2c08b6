/// <summary>The coordinates of a place, as the geolocation service writes them.</summary>
public sealed class Point
{
    public string x = "";
    public string y = "";
}
