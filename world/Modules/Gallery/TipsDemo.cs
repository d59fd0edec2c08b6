/// <summary>Lets buttons show tips.</summary>
public sealed class TipsDemo : ScriptComponent
{
    /// <summary>
    /// Uses the shared instance, while Announce calls a static method; neither needs a reference
    /// set here.
    /// </summary>
    public void Rise(string message) => GlobalScrollingTips.Instance.ShowTips(message);

    public void Announce(string message) => TopTip.ShowTopTip(message);
}
