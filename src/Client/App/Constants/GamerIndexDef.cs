/// <summary>The two sides of a battle.</summary>
public static class GamerIndexDef
{
    public const uint LEFT = 1;
    public const uint RIGHT = 2;
}
