/// <summary>Tells a few lines in both ways, and plays the effects.</summary>
public sealed class PlotDemo : ScriptComponent
{
    public PlayPlotText Wipe = null!;
    public PlayText Typewriter = null!;
    public SceneObject Next = null!;
    public UIBlackEye Eye = null!;
    public UIEffectAni Effects = null!;

    public override void OnStart()
    {
        // Set before Tell runs, so that the wiping text has its callback from the first telling
        // on.
        Wipe.m_CallBack = () => Next.Active = true;
        Tell();
        Wake();
    }

    public void Tell()
    {
        // Hidden at the start of each telling; only the callback given to Wipe brings it back, so
        // the typewriter has no say in when it appears.
        Next.Active = false;
        Wipe.Play(
            "Mind the fog, little traveller. It has eaten my supper twice.\n"
            + "Light the <b><color=#FFDD94>three street lamps</color></b> and the gate will wake.\n"
            + "Now, will you spare an old man a bit of your flame?",
            audio: null);
        Typewriter.Play(
            "小心雾气，小旅人。它已经吞掉我两顿晚饭了。\n点亮<color=#FFDD94>三盏街灯</color>，<color=#8EDDB9>月门</color>就会醒来。\n"
            + "过了河，别回头，也别答应叫你名字的声音。\n好了，肯借老头子一点火吗？");
    }

    public void Skip()
    {
        Wipe.ShowDefaultValueImmedity();
        Typewriter.ShowDefaultValueImmedity();
    }

    /// <summary>
    /// The sparks are started from the callback given to Eye, not beside it, so they depend on Eye
    /// calling back.
    /// </summary>
    public void Wake() => Eye.Play(0, 0, 0, 0, 0, callBack: () => Play("Sparks"), loadCompleteCallBack: null);

    public void Play(string effect) => Effects.Play(effect, null);
}
