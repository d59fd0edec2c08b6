using Engine.Scene;
using glib;

/// <summary>Makes the client forget the player at every logout, so that the next one starts as the first did.</summary>
public sealed class LoginPlugin
{
    public void __Init() => EventCenter.AddListener(EventNames.Logout, _ =>
    {
        G.GlobalDataSystem.Set(GNetworkManager.LastLoginKey, null);
        UIManagerNew.Instance.Clear();
        Global.Reset();
        SceneObject.FindFirst<GameController>()?.AddListeners();
    });
}
