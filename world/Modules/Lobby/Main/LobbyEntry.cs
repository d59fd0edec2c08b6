/// <summary>A button of the lobby: it opens its window, or says that there is none yet.</summary>
public sealed class LobbyEntry : ScriptComponent
{
    /// <summary>The window's id; empty while its screen is still to come.</summary>
    public string window = "";

    /// <summary>The text key of the entry's name.</summary>
    public string title = "";

    public override void OnCreate() => this.Get<Button>()!.Clicked.Add(Enter);

    private void Enter()
    {
        if (window == "")
            Words.Tip("Lobby.Later", Language.GetText(title));
        else if (!UIManagerNew.Instance.IsWinOpened(window))
            UIManager.OpenWinDirectly(window);
    }
}
