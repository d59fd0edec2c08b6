using Engine.Skeletons;

/// <summary>
/// Lies on an effect with which a warrior enters. It is drawn for a battle, where the client lets it begin a while before the figure is
/// lowered. In the endless fight both begin at once, so there it leaves that while out.
/// </summary>
public sealed class EntranceEffect : ScriptComponent
{
    public SkeletonGraphic effect = null!;

    /// <summary>In seconds.</summary>
    public float headStart;

    public override void OnStart()
    {
        if (Owner.GetAbove<LevelFightControll>() != null && effect.Player?.Current(0) is { } playing)
            playing.Time = Math.Max(playing.Time, headStart);
    }
}
