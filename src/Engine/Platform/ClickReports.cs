namespace Engine.Platform;

/// <summary>
/// Finds the second report of a click. The X server reports each for the mouse, and again for the pointer that the mouse moves. SDL listens
/// to both, and passes over what changes nothing. But some window managers hold the pointer back until a quick click is over, and it would
/// count once more.
/// </summary>
internal struct ClickReports
{
    private nuint _lastTaken;
    private bool _isPressTaken;

    /// <param name="isFromMouse">Not from the pointer.</param>
    /// <param name="time">By the server's clock: both reports tell the same.</param>
    /// <param name="hasFocus">Without it SDL takes only what the pointer reports, for the click may bring the focus.</param>
    public bool IsRepeated(bool isFromMouse, bool isPress, nuint time, bool hasFocus)
    {
        if (!isFromMouse)
            return time <= _lastTaken;

        if (isPress)
            _isPressTaken = hasFocus;
        if (_isPressTaken && hasFocus)
            _lastTaken = time;
        return false;
    }
}
