/// <summary>Which volume setting a play follows.</summary>
public enum AudioType
{
    Sound = 0,
    Music = 1,
}
