/// <summary>Shows and hides everything on the page at once, and opens the window before a battle.</summary>
public sealed class FadesDemo : ScriptComponent
{
    public HeadAnimation[] Heads = [];
    public FadeImage Lantern = null!;
    public GraphicControlls Group = null!;

    public override void OnStart() => Show();

    public void Show()
    {
        // The heads appear one after another: three of them get the delays 0, 0.12 and 0.24.
        foreach (var (i, head) in Heads.Index())
            head.Show(delay: 0.12f * i);
        Lantern.FadeIn();
        FadeGroup(1);
    }

    public void Hide()
    {
        Array.ForEach(Heads, head => head.Hide());
        Lantern.FadeOut();
        FadeGroup(0.15f);
    }

    /// <summary>
    /// The window receives the closing of windows as a delegate in its data, so whatever reads
    /// ExtendedData0 must expect an Action without arguments.
    /// </summary>
    public void StartBattle(string window) =>
        UIManager.OpenWinDirectly(window, data: new ParamDataBusFull { ExtendedData0 = new Action(UIManager.CloseAllWinWithOutBottom) });

    private void FadeGroup(float alpha) => Group.ProcessGraphics(alpha, 0.6f, (int)Ease.InOutSine, loopType: 1, null);
}
