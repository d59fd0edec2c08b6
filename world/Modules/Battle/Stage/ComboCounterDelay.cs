/// <summary>Holds the combo counter back until its number, which the client lets run up from 0, has reached the second hit.</summary>
public sealed class ComboCounterDelay : ScriptComponent
{
    public Text hits = null!;
    public CanvasGroup counter = null!;

    public override void LateFrame() => counter.Alpha = hits.Content is "" or "0" or "1" ? 0 : 1;
}
