/// <summary>What a <see cref="TopTip"/> shows. A change of the stay time takes effect at once.</summary>
public sealed class TopTipData(string? message, float stayTime, bool autoHide)
{
    public string? message = message;
    public float stayTime = stayTime;
    public bool autoHide = autoHide;
}
