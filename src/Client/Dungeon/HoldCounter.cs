/// <summary>
/// Counts those who hold something at the same time, such as movements that keep taps off the map: it is free when the last one
/// has let go, in whatever order they end.
/// </summary>
/// <param name="changed">Called when the first takes hold and when the last lets go.</param>
internal sealed class HoldCounter(Action? changed = null)
{
    private int _holders;

    public bool IsHeld => _holders > 0;

    /// <summary>Holds until the result is disposed.</summary>
    public IDisposable Hold()
    {
        _holders++;
        if (_holders == 1)
            changed?.Invoke();
        return new Holder(this);
    }

    private void Release()
    {
        _holders--;
        if (_holders == 0)
            changed?.Invoke();
    }

    private sealed class Holder(HoldCounter counter) : IDisposable
    {
        private bool _isReleased;

        public void Dispose()
        {
            if (_isReleased)
                return;
            _isReleased = true;
            counter.Release();
        }
    }
}
