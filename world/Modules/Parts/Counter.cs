using Engine.Tweening;

/// <summary>A number in a label that counts its way to each new value.</summary>
public sealed class Counter(Text label, Func<long, string> write)
{
    private const float Seconds = 0.5f;

    private ulong? _subject;
    private long _shown;

    /// <param name="subject">Whose number it is. Another one's has not changed, so it is shown at once.</param>
    public void Show(long value, ulong subject = 0)
    {
        Tween.KillAllOn(this);
        Write(subject == _subject ? _shown : value);
        _subject = subject;
        if (_shown != value)
            Tween.Value(() => _shown, Write, value, Seconds).Ease(Ease.OutCubic).Id(this);
    }

    private void Write(long value)
    {
        _shown = value;
        if (label != null)
            label.Content = write(value);
    }
}
