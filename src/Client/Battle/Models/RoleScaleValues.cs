/// <summary>The scales at which screens show a model.</summary>
public static class RoleScaleValues
{
    public const float MAIN = 0.29f;
    public const float FIGHT = 0.41f;
    public const float HERO_PAGE = 1;
}
