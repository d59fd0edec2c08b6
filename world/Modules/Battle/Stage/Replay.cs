using System.Collections;
using Engine.Audio;
using Engine.Time;

/// <summary>One showing of a record on an open field: the entry of both sides, then the timeline to its end or to a skip.</summary>
public sealed class Replay(BattleReport battle, FieldPart field) : IDisposable
{
    /// <summary>From the last warrior's entry to the first move. The client lowers the warriors in real time, whatever the speed.</summary>
    private const float EntrySeconds = 1.4f;

    /// <summary>From the last move to the result, at normal speed.</summary>
    private const float AftermathSeconds = 0.6f;

    private readonly BattleRecordPlayerTimelinePopulator _populator = new(listenRoundChange: true);
    private float _timeScale = BattleDataSystemUtils.BattleX1Speed;
    private bool _isSkipped, _hasTimeline, _hasEnded;

    /// <summary>How far this frame has taken the battle, in seconds at normal speed.</summary>
    public static float Step => GameClock.Step * BattleRecordPlayerTimelineContext.TimeScale / BattleDataSystemUtils.BattleX1Speed;

    /// <summary>Ends when the battle has, and leaves the field as the record says.</summary>
    public IEnumerator Run()
    {
        field.SetTimeScale(_timeScale);
        (uint Side, NormalBattleGamer Gamer)[] sides = [(Formation.OwnSide, battle.Own), (Formation.FoeSide, battle.Foe)];
        var entries = sides.SelectMany(side => BattleReport.WarriorsOf(side.Gamer).Select(warrior => (side.Side, Warrior: warrior)));
        foreach (var (side, warrior) in entries.OrderBy(entry => entry.Warrior.PosInFormation))
        {
            field.AddWarrior(side, warrior);
            yield return Pause(BattleDataSystemUtils.createWarriorSeconds);
        }

        // The first skills are placed while the last warriors land and their bars come.
        _populator.SetRootObject(field.sceneObject.Transform);
        RoutineProxy.Start(_populator.PopulateTimeline(battle.Record, beforePopulateLine: OnTimelineMade));
        for (float left = EntrySeconds; left > 0 && !_isSkipped; left -= GameClock.Step)
            yield return null;
        while (!_populator.SubsectionPopulateComplete)
            yield return null;

        if (!_isSkipped)
            _populator.PlayStart();
        while (!_hasEnded)
            yield return null;

        yield return Pause(AftermathSeconds);
        field.Tidy();
        foreach (var (side, gamer) in sides)
            field.warriors.StraightWarrior(side, BattleReport.WarriorsOf(gamer));
        if (battle.Boss is { } boss)
        {
            field.bossBar.UpdateBloodAndPrizes(boss.CurrentHp - Math.Min(boss.LastHp, boss.CurrentHp), recordDamage: false);

            // Only a hit sends boxes to the shelf, and a skip leaves hits out.
            field.bossBar.UpdateBloodAndPrizes(0, recordDamage: true);
        }
    }

    /// <summary>One of the client's five speeds, or 0 for a pause.</summary>
    public void SetTimeScale(float scale)
    {
        _timeScale = scale;
        _populator.SetTimeScale(scale);
        field.SetTimeScale(scale);

        // Sources play in real time, and would run ahead of the blows.
        foreach (SoundSource sound in SkillSounds())
        {
            if (scale == 0)
                sound.Pause();
            else
                sound.Resume();
        }
    }

    /// <summary>Can be asked for at any moment; the battle ends about a second later.</summary>
    public void Skip()
    {
        if (_isSkipped)
            return;

        _isSkipped = true;
        if (_hasTimeline && !_hasEnded)
            JumpToEnd();
    }

    public void Dispose() => _populator.Dispose();

    private SoundSource[] SkillSounds() => field.warriors.GetAll<SoundSource>();

    private void OnTimelineMade()
    {
        _hasTimeline = true;
        _populator.SetCompleteHandler(() => _hasEnded = true);
        _populator.SetTimeScale(_timeScale);
        if (_isSkipped)
            JumpToEnd();
    }

    private void JumpToEnd()
    {
        Array.ForEach(SkillSounds(), sound => sound.Stop());
        field.Tidy();
        _populator.PlayLastFrame();
    }

    /// <summary>Seconds at normal speed.</summary>
    private IEnumerator Pause(float seconds)
    {
        for (float left = seconds; left > 0 && !_isSkipped; left -= Step)
            yield return null;
    }
}
