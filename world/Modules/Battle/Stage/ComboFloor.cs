/// <summary>The combo counter appears with the second hit, but the client's figure runs up from 0. A fixed 2 stands in meanwhile.</summary>
public sealed class ComboFloor : ScriptComponent
{
    public Text hits = null!;
    public CanvasGroup running = null!, standIn = null!;

    public override void LateFrame()
    {
        standIn.Alpha = hits.Content is "0" or "1" ? 1 : 0;
        running.Alpha = 1 - standIn.Alpha;
    }
}
