using Engine.Skeletons;
using Engine.Time;

/// <summary>What the scripts on a warrior and on its effects share.</summary>
public static class WarriorExtensions
{
    /// <summary>How far this frame has taken the warrior's fight, in seconds at normal speed.</summary>
    public static float Step(this RoleWarrior warrior) => GameClock.Step * warrior.CurrentTimeScale / BattleDataSystemUtils.BattleX1Speed;

    /// <summary>How far the effect's animation has come between two of its times, from 0 to 1.</summary>
    public static float Progress(this SkeletonGraphic effect, float from, float to) =>
        Math.Clamp(((effect.Player?.Current(0)?.Time ?? 0) - from) / (to - from), 0, 1);

    /// <summary>Makes the graphic a still of the warrior's model, in the pose that it has now.</summary>
    public static void TakePoseOf(this SkeletonGraphic still, RoleWarrior warrior)
    {
        SkeletonGraphic model = warrior.SkeletonGraphic!;
        still.Transform.LocalScale = warrior.RoleObj!.Transform.LocalScale;
        still.Data = model.Data;
        still.FlipX = model.FlipX;
        still.TimeScale = 0;
        still.Initialize(overwrite: true);
        if (model.Player?.Current(0) is { } playing and not { AnimationName: FigureAnimations.Vanish })
            still.Player?.Set(0, playing.AnimationName, loop: false).Time = playing.Time;
    }
}
