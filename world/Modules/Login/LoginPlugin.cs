/// <summary>Makes the client forget the player at every logout, so that the next one starts as the first did.</summary>
public sealed class LoginPlugin
{
    public void __Init() => EventCenter.AddListener(EventNames.Logout, _ =>
    {
        // The screens stay until the login background has loaded, but nobody is there to use them.
        if (Global.canvas is { } stage)
            stage.GetOrAdd<CanvasGroup>().TakesPointers = false;
        if (GameLoadingControll.Instance.lastLoadingState != GameLoadingControll.LoadingState.None)
            GameLoadingControll.Instance.Hidden();

        G.GlobalDataSystem.Set(GNetworkManager.LastLoginKey, null);
        UIManagerNew.Instance.Clear();
        Global.Reset();
        SceneObject.FindFirst<GameController>()?.AddListeners();
    });
}
