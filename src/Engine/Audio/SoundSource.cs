using Engine.Scene;
using Engine.Time;

namespace Engine.Audio;

/// <summary>
/// Plays one clip at a time; an object may have several. Nothing is heard without a <see cref="SoundListener"/> in the scene. A source
/// keeps its own real time, so it ends at the same moment with and without a sound device. The mixer hears of its state at the end of
/// each frame.
/// </summary>
public sealed class SoundSource : Component
{
    private const double StreamLead = 1;
    private const float HighestPitch = 8;

    private static readonly List<SoundSource> Busy = [];
    private static readonly List<SoundSource> InTurn = [];

    public bool Loop;

    /// <summary>From 0 to 1.</summary>
    public float Volume = 1;

    /// <summary>For music, and wherever the source's own volume is final.</summary>
    public bool IgnoresSharedVolume;

    /// <summary>Changes speed and height together; 2 is twice as fast.</summary>
    public float Pitch = 1;

    public bool Mute;
    public bool PlayWhenEnabled = true;

    [Authored]
    private SoundClip? _clip;

    private State _state;
    private Voice? _voice;
    private double _time;
    private double _delayLeft;
    private double _countedUntil;

    static SoundSource() => GameLoop.Resetting += () => SharedVolume = null;

    private enum State
    {
        Stopped,
        Playing,
        Paused,
    }

    /// <summary>
    /// What the player has chosen for all sounds together, from 0 to 1: a factor on the volume of each source. It is asked for in every
    /// frame in which one plays, so that a change also reaches what plays already.
    /// </summary>
    public static Func<float>? SharedVolume { get; set; }

    /// <summary>Another clip, or null, stops what plays.</summary>
    public SoundClip? Clip
    {
        get => _clip;
        set
        {
            if (!ReferenceEquals(value, _clip))
                Stop();
            _clip = value;
        }
    }

    /// <summary>True while a delayed start is pending, false while paused.</summary>
    public bool IsPlaying => _state == State.Playing;

    /// <summary>Seconds into the clip. Set on a stopped source, it is where the next play begins.</summary>
    public float Time
    {
        get => (float)_time;
        set
        {
            _time = value > 0 ? Math.Min(value, _clip?.Length ?? 0) : 0;
            ReleaseVoice();
        }
    }

    /// <summary>How loud it is for the player, from 0 to 1.</summary>
    public float HeardVolume
    {
        get
        {
            if (Mute || !SoundListener.IsPresent || !(Volume > 0))
                return 0;

            float shared = IgnoresSharedVolume ? 1 : SharedVolume?.Invoke() ?? 1;
            return Math.Min(Volume, 1) * shared;
        }
    }

    private float Speed => Pitch > 0 ? Math.Min(Pitch, HighestPitch) : 0;

    public override void Enabled()
    {
        if (PlayWhenEnabled)
            Play();
    }

    public override void Disabled() => Stop();

    /// <summary>Starts the clip, anew if it is playing; a paused one goes on. Does nothing without a clip or unless live.</summary>
    public void Play() => PlayAfter(0);

    public void PlayAfter(float seconds)
    {
        if (_clip == null || !IsLive)
            return;

        if (IsPlaying)
            Stop();
        if (_state == State.Stopped)
            Busy.Add(this);
        _state = State.Playing;
        _delayLeft = seconds > 0 ? seconds : 0;
        _countedUntil = GameClock.RealNowAsDouble;
    }

    public void Stop()
    {
        if (_state != State.Stopped)
            Busy.Remove(this);
        _state = State.Stopped;
        _time = 0;
        ReleaseVoice();
    }

    public void Pause()
    {
        if (!IsPlaying)
            return;

        _state = State.Paused;
        ReleaseVoice();
    }

    public void Resume()
    {
        if (_state == State.Paused)
            PlayAfter((float)_delayLeft);
    }

    internal static void AdvanceAll()
    {
        // The callbacks of a streamed clip may start and stop sources.
        InTurn.AddRange(Busy);
        foreach (SoundSource source in InTurn)
        {
            if (source.IsPlaying)
                source.Advance();
        }
        InTurn.Clear();
    }

    private void Advance()
    {
        if (_clip == null)
        {
            Stop();
            return;
        }

        double now = GameClock.RealNowAsDouble, passed = now - _countedUntil;
        _countedUntil = now;
        _delayLeft = Math.Max(0, _delayLeft - passed);
        if (_delayLeft >= GameClock.Tolerance)
            return;

        // Time counts from the frame in which the mixer was given the sound, so that even the shortest one is heard.
        if (_voice != null)
            _time += passed * Speed;
        if (_clip.Length - _time >= GameClock.Tolerance)
        {
            Sound(_clip);
        }
        else if (Loop && _clip.Length > 0)
        {
            _time = Math.Max(0, _time - _clip.Length) % _clip.Length;
            Sound(_clip);
        }
        else
        {
            // The device lags a little behind; the voice ends by itself.
            _voice?.Loops = false;
            _voice = null;
            Stop();
        }
    }

    private void Sound(SoundClip clip)
    {
        bool isNew = _voice is null;
        if (isNew)
            clip.SeekStream(_time);
        clip.StreamUntil(_time + StreamLead * Math.Max(1, Speed));
        if (!IsPlaying || !ReferenceEquals(clip, _clip))
            return;

        _voice ??= new Voice(clip.Sound.ForOneReader(), _time);
        _voice.Volume = HeardVolume;
        _voice.Speed = Speed;
        _voice.Loops = Loop;
        if (isNew)
            Mixer.Current?.Add(_voice);
    }

    private void ReleaseVoice()
    {
        _voice?.IsReleased = true;
        _voice = null;
    }
}
