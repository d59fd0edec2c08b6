using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Graphics;
using Engine.Sequencing;
using glib;

namespace Velquin.Benchmarks;

/// <summary>Compares each frame of a battle with the last. It allocates nothing, or it would cause collections.</summary>
internal static class BattleWatch
{
    private static readonly FieldInfo ParkedPopups =
        typeof(PopupMgr).GetField("_willDestoryPopups", BindingFlags.NonPublic | BindingFlags.Instance)!;

    private static Counts _last;
    private static int _received;

    public static BattleMoment Look()
    {
        if (!BattleDataSystemUtils.IsBattleFight
            || (G.S.DataSystem.Get("__timeline__Fight") as BattleTimelineBuilder)?._fSequence is not { } sequence)
            return default;

        EventCenter.AddListener(EventNames.MessageRecvingStateChanged, static _ => _received++);
        EventCenter.AddListener(BattleEvents.SceneCovered, static _ => _received++);
        Counts before = _last;
        _last = new Counts(
            EventChanges(sequence), AssetStore.Bundles.Count, Texture.GraphicsCount, LastSent(null) + _received,
            ((ICollection)ParkedPopups.GetValue(PopupMgr.Instance)!).Count);
        return new BattleMoment(
            sequence.IsPlaying,
            IsEventful: _last.EventChanges != before.EventChanges,
            HasLoaded: _last.Bundles > before.Bundles || _last.Textures > before.Textures,
            HasOtherWork: _last.Messages != before.Messages || _last.ParkedPopups < before.ParkedPopups);
    }

    /// <summary>Placing, beginning and ending each count once. A battle has one timeline, and one event on each track.</summary>
    private static int EventChanges(Sequence sequence)
    {
        if (sequence.Containers is not [{ Timelines: [{ Tracks: var tracks }] }])
            return 0;

        int changes = 0;
        for (int track = 0; track < tracks.Count; track++)
        {
            changes += tracks[track].Events[0].Progress switch
            {
                SequenceEvent.Stage.Ready => 1,
                SequenceEvent.Stage.Running => 2,
                _ => 3,
            };
        }
        return changes;
    }

    [UnsafeAccessor(UnsafeAccessorKind.StaticField, Name = "s_seqCurrent")]
    private static extern ref uint LastSent(TcpCommunicationChannel? owner);

    private readonly record struct Counts(int EventChanges, int Bundles, int Textures, long Messages, int ParkedPopups);
}
