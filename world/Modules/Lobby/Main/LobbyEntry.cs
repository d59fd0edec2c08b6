using System.Collections;

/// <summary>A button of the lobby that opens a window.</summary>
public sealed class LobbyEntry : ScriptComponent
{
    /// <summary>The window's id.</summary>
    public string window = "";

    /// <summary>The text key of the entry's name.</summary>
    public string title = "";

    /// <summary>The module of a window that is a screen of its own, with its own music. It is loaded when it is first needed.</summary>
    public string module = "";

    /// <summary>Tells the window what to show first: it gets the number as <c>uInt0</c>.</summary>
    public uint subject;

    private bool _isLoading;

    /// <summary>The window is open, or on its way.</summary>
    public bool IsEntered => _isLoading || UIManagerNew.Instance.IsWinOpened(window);

    public override void OnCreate() => this.Get<Button>()!.Clicked.Add(Enter);

    private void Enter()
    {
        // A window that is open turns to another subject.
        if (IsEntered && subject == 0)
            return;

        if (module == "")
            UIManager.OpenWinDirectly(window, data: new ParamDataBusFull { uInt0 = subject });
        else
            RunRoutine(EnterModule());
    }

    private IEnumerator EnterModule()
    {
        // The window is on its way already, and its opening ends the block.
        _isLoading = true;
        EventCenter.Invoke(EventNames.UIPanelBlock, true);
        yield return G.PluginSystem.LoadPlugin(module);
        _isLoading = false;
        if (G.PluginSystem.HasPluginStarted(module))
        {
            UIManager.OpenWinDirectly(window, _ => BgMusicUtils.FadeInOutMusic(LobbyWindow.Music));
            yield break;
        }

        EventCenter.Invoke(EventNames.UIPanelBlock, false);
        Tip.Show("Lobby.Unloadable", Language.GetText(title));
    }
}
