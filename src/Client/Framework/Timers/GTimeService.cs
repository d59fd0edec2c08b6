using Engine.Time;

namespace glib;

/// <summary>The server's clock: the time it last reported plus what has passed since, whatever the device's clock is set to.</summary>
public sealed class GTimeService : IInitializable
{
    private ulong _serverMilli;
    private long _timeOnReset;
    private long? _startedAt;

    private long Elapsed => GameClock.Milliseconds - _startedAt ?? 0;

    public void Initialize(object? context) => _startedAt ??= GameClock.Milliseconds;

    /// <summary>Sets the clock; 0 stands for "not reported" and is ignored.</summary>
    public void UpdateServerMilli(ulong serverMilli)
    {
        if (serverMilli == 0)
            return;
        _serverMilli = serverMilli;
        _timeOnReset = Elapsed;
    }

    /// <summary>Milliseconds since 1970-01-01 UTC; before the first report, since the service was started.</summary>
    public ulong GetCurrentServerMilli() => _serverMilli + (ulong)(Elapsed - _timeOnReset);

    /// <summary>Leaves the clock running: the server's time stays valid across logins.</summary>
    public void Reset()
    {
    }
}
