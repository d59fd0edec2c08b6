using Engine.Sequencing;
using glib;

namespace Velquin.Benchmarks;

/// <summary>What a battle's timeline did in one frame.</summary>
/// <param name="IsEventful">Whether an event was placed, began or ended.</param>
internal readonly record struct BattleMoment(bool IsPlaying, bool IsEventful, int Playhead, int Events)
{
    public static BattleMoment After(BattleMoment last)
    {
        if (!BattleDataSystemUtils.IsBattleFight
            || (G.S.DataSystem.Get("__timeline__Fight") as BattleTimelineBuilder)?._fSequence
                is not { Containers: [var container] } sequence)
            return default;

        int playhead = sequence.CurrentFrame;
        SequenceEvent[] events = [.. container.Timelines.SelectMany(timeline => timeline.Tracks).SelectMany(track => track.Events)];
        bool isEventful = events.Length != last.Events || events.Any(placed => Passed(placed.FromFrame) || Passed(placed.ToFrame));
        return new BattleMoment(playhead > last.Playhead, isEventful, playhead, events.Length);

        bool Passed(int frame) => frame >= last.Playhead && frame <= playhead;
    }
}
