namespace Velquin.Content.Dungeon;

/// <summary>Steps that only show something. The steps behind them do not wait, and nothing of them is saved.</summary>
internal static class EffectSteps
{
    /// <summary>The walker turns to the thing, which answers if its look has a motion for <see cref="Cue.Touched"/>.</summary>
    public static DungeonTileEvent Touch() => Call(FloorEffects.Touch);

    public static DungeonTileEvent CueWalker(Cue cue) => Call(FloorEffects.CueWalker, cue: cue);

    public static DungeonTileEvent CueThing(Thing thing, Cue cue, float after = 0) =>
        Call(FloorEffects.CueThing, after, other: thing, cue: cue);

    /// <summary>A spark flies to the thing, from another or from the walker.</summary>
    public static DungeonTileEvent Spark(float seconds, Thing? from = null) => Call(FloorEffects.Spark, amount: seconds, other: from);

    /// <summary>The thing moves that far away from the walker, and back.</summary>
    public static DungeonTileEvent Nudge(float distance, float after = 0) => Call(FloorEffects.Nudge, after, distance);

    public static DungeonTileEvent Dust() => Call(FloorEffects.Dust);

    /// <summary>The walker is drawn onto the thing, never to come back on this visit.</summary>
    public static DungeonTileEvent DrawIn(float seconds) => Call(FloorEffects.DrawIn, amount: seconds);

    private static DungeonTileEvent Call(string function, float after = 0, float amount = 0, Thing? other = null, Cue cue = default) =>
        new()
        {
            EventType = DungeonTileEventType.CALL_RT_FUNCTION,
            Script = function,
            Float0 = after,
            Float1 = amount,
            String0 = $"{other?.Cell}",
            Long0 = (long)cue,
        };
}
