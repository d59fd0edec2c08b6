using Engine.Scene;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>The objects around a boss that a package can move warriors under, by their numbers.</summary>
internal static class BossAnchors
{
    public static Transform? Find(int number)
    {
        SceneObject? anchor = number switch
        {
            1 => Context.BattleBoss,
            2 => Context.BattleBossDown,
            3 => Context.BattleBossUp,
            4 => Context.BattleBossNineBabyTogetherPoint,
            _ => null,
        };
        return TargetAnchors.TransformOf(anchor);
    }
}
