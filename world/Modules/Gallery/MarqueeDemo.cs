/// <summary>Hands announcements to several bars at once.</summary>
public sealed class MarqueeDemo : ScriptComponent
{
    public HorseracelampManager[] Bars = [];
    public string Greeting = "";

    public override void OnStart() => Announce(Greeting, jumps: false);

    /// <summary>
    /// The 0 stands where Highlight passes TextInfo.HighlightType, so it marks an ordinary
    /// announcement; only such a one can be told to jump, as Highlight passes false.
    /// </summary>
    public void Announce(string message, bool jumps) => Array.ForEach(Bars, bar => bar.RunningTheLantern(message, 0, jumps));

    public void Highlight(string message) => Array.ForEach(Bars, bar => bar.RunningTheLantern(message, TextInfo.HighlightType, false));

    public void EndHighlight() => Array.ForEach(Bars, bar => bar.Stop());
}
