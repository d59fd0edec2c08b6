/*
 * Opens a window that is driven by a script and checks what that script hears. The constructor
 * loads the Sample plugin, waits for the stage and adds the Letter window, then notes how much had
 * been told by then, so that the first test compares only what follows.
 */
using Engine.Scene;
using Engine.UI;
using glib;

namespace Client.Tests;

public sealed class ScriptWindowTests : ModuleTest
{
    private readonly string _letter;
    private readonly int _toldAtStart;

    public ScriptWindowTests()
    {
        StartUp();
        Finish(Plugins.LoadPlugin("Sample"));
        var stage = new WindowStage();
        StepUntil(() => stage.Loading.IsDone);
        _letter = stage.Add<UICommonWindow>("Letter", win =>
        {
            // Of these delayed calls only 0.5:Unfold may be heard, because the test clicks the
            // window's button after one second, before 9:Burn is due.
            win.Owner.Add<IlBehaviourAdapter>().BehaviourClass = "Letter";
            (win._delayedCallScript, win._buttonOk) = ("0.5:Unfold;x:Burn;2;0.1:Unknown;9:Burn", Make<Button>(win.Transform));
        });
        _toldAtStart = Told.Length;
    }

    [Fact]
    public void A_script_hears_of_its_window_from_the_open_to_the_close()
    {
        using var _ = new Abroad("de-DE", "Europe/Berlin");
        UIManager.OpenWinDirectly(_letter, null, new ParamDataBusFull { String0 = "greetings" });
        Pass(1);
        UIManager.Instance!.GetWinInstance(_letter)!.GetBelow<Button>()!.Clicked.Invoke();
        Pass(10, 0.5);

        Assert.Equal(
            ["opened with greetings", "thawed", "ready", "rendered", "unfolded", "frozen", "Letter(Clone) destroyed"],
            Told[_toldAtStart..]);
    }

    [Fact]
    public void A_script_that_fails_to_open_does_not_block_the_game()
    {
        // Without a data bus the script's opening fails, yet it must still become ready.
        UIManager.OpenWinDirectly(_letter);
        Pass(0.3);

        ExpectError();
        Assert.Contains("ready", Told);
    }
}
