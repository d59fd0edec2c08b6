/// <summary>A screen that shows a fight. It fades through black, and decides for itself what the back key does.</summary>
public abstract class ArenaWindow : LivePart, IBackKeyHandler
{
    protected const float FadeSeconds = 0.25f;

    protected override string[] Keys => [];

    public abstract void OnBackKey();
}
