/// <summary>The numbers of a model's attach points, in the order of <see cref="BattleDataSystemUtils.pointMessages"/>.</summary>
public static class RolePoints
{
    public const int Center = 0, Down = 1, Top = 2, Behind = 3, Front = 4;

    internal const int Count = 5;
}
