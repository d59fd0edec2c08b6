using Engine.Time;

namespace Engine.Tweening;

/// <summary>
/// Tweens, pauses and calls on one time line. A tween that is put into it no longer plays alone, so set it up first.
/// Its own ease (linear unless given), delay, loops and callbacks act on the whole; each pass reads the start values anew.
/// </summary>
public sealed class TweenSequence() : Tween(null)
{
    private readonly List<(double At, Tween Tween)> _parts = [];
    private double _length;
    private double _lastAppendedAt;
    private int _pass;

    // Seconds into the present pass; before its start nothing has been played.
    private double _playedTo = double.NegativeInfinity;

    private protected override double CycleLength => _length;

    private protected override Ease DefaultEase => Tweening.Ease.Linear;

    /// <summary>Plays a tween after everything that is there so far.</summary>
    public TweenSequence Append(Tween? tween)
    {
        _lastAppendedAt = _length;
        return Place(_length, tween);
    }

    /// <summary>Plays a tween together with the one appended last.</summary>
    public TweenSequence Join(Tween? tween) => Place(_lastAppendedAt, tween);

    public TweenSequence Insert(float time, Tween? tween) => Place(time > 0 ? time : 0, tween);

    public TweenSequence AppendPause(float seconds) => Append(new EmptyTween(seconds));

    public TweenSequence AppendCall(Action? call) => Append(After(0, call));

    internal override void Rewind()
    {
        base.Rewind();
        _pass = 0;
        RewindParts();
    }

    internal override void End()
    {
        base.End();
        foreach (var (_, part) in _parts)
            part.End();
    }

    private protected override void Begin()
    {
    }

    private protected override void Show(int cycle, double seconds)
    {
        for (; _pass < cycle && !IsDone; _pass++)
        {
            PlayParts(_length);
            RewindParts();
        }
        // An endless sequence whose parts have all fallen out would go round for nothing, for ever.
        if (IsEndless && _parts.TrueForAll(static part => part.Tween.IsDone))
            End();
        bool eases = seconds < _length && double.IsFinite(_length);
        PlayParts(eases ? Eased((float)(seconds / _length)) * _length : seconds);
    }

    // An ease moves the turns of the parts to times that only it knows.
    private protected override double NextTurnInCycle() => HasEase ? _length : Math.Min(_length, NextTurnOfParts());

    private TweenSequence Place(double time, Tween? tween)
    {
        if (IsDone || tween is not { IsDone: false, Sequence: null } || tween == this)
            return this;
        tween.Sequence = this;
        _parts.Insert(_parts.FindLastIndex(part => part.At <= time) + 1, (time, tween));
        _length = Math.Max(_length, time + tween.Span);
        return this;
    }

    /// <summary>Stops on the way wherever a part begins or ends, so that a long frame moves and calls in the same order as short ones.</summary>
    private void PlayParts(double time)
    {
        for (int stops = 0; stops < GameClock.MostPassesAFrame; stops++)
        {
            double next = NextTurnOfParts();
            if (next > time - GameClock.Tolerance)
                break;

            // A part that a call has just added may be due since before.
            PlayPartsTo(Math.Max(next, _playedTo));
        }

        PlayPartsTo(time);
    }

    private double NextTurnOfParts()
    {
        double next = double.PositiveInfinity;
        foreach (var (at, part) in _parts)
            next = Math.Min(next, at + part.NextTurn(_playedTo - at));
        return next;
    }

    private void PlayPartsTo(double time)
    {
        _playedTo = time;
        for (int i = 0; i < _parts.Count && _parts[i].At <= time + GameClock.Tolerance; i++)
        {
            var (at, part) = _parts[i];
            part.MoveTo(time - at);
            part.Report();
        }
    }

    private void RewindParts()
    {
        _playedTo = double.NegativeInfinity;
        foreach (var (_, part) in _parts)
            part.Rewind();
    }
}
