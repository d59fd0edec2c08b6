/// <summary>A screen that shows a fight. It fades through black, and decides for itself what the back key does.</summary>
public abstract class ArenaWindow : LivePart
{
    protected const float FadeSeconds = 0.25f;

    protected override string[] Keys => [];

    public override void OnEnabled()
    {
        base.OnEnabled();
        EventCenter.AddListener(EventNames.OnGameQuitBtnClick, OnBackKey);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        EventCenter.RemoveListener(EventNames.OnGameQuitBtnClick, OnBackKey);
    }

    /// <summary>Also called while another window lies above.</summary>
    protected abstract void OnBackKey(object? _);
}
