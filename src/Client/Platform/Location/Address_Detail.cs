/// <summary>A place by its names; those that the geolocation service does not know are empty.</summary>
public sealed class Address_Detail
{
    public string city = "";
    public int city_code;
    public string district = "";
    public string province = "";
    public string street = "";
    public string street_number = "";
}
