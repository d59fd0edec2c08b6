using Engine.Routines;

/// <summary>Shared wait objects, so that frequent waits allocate nothing.</summary>
public static class Yielders
{
    /// <summary>While off, every request makes a new object.</summary>
    public static bool Enabled = true;

    private static readonly Wait _endOfFrame = Wait.EndOfFrame();
    private static readonly Wait _fixedStep = Wait.FixedStep();
    private static readonly Dictionary<float, Wait> _waitForSecondsYielders = new(100);

    public static Wait EndOfFrame => Enabled ? _endOfFrame : Wait.EndOfFrame();

    public static Wait FixedStep => Enabled ? _fixedStep : Wait.FixedStep();

    /// <summary>Every distinct duration stays cached until <see cref="ClearWaitForSeconds"/>.</summary>
    public static Wait GetWaitForSeconds(float seconds)
    {
        if (!Enabled)
            return Wait.Seconds(seconds);
        if (!_waitForSecondsYielders.TryGetValue(seconds, out Wait? wait))
        {
            wait = Wait.Seconds(seconds);
            _waitForSecondsYielders[seconds] = wait;
        }
        return wait;
    }

    public static void ClearWaitForSeconds() => _waitForSecondsYielders.Clear();
}
