using Engine.Scene;
using Engine.UI;

/// <summary>Places its object in one of the layers of the <see cref="GameCanvas"/>, with a canvas of its own.</summary>
public class BaseLayout : Component
{
    /// <summary>A higher number is a higher layer.</summary>
    public enum Layer
    {
        Scene = 10,
        Content = 20,
        Popup = 30,
        DynamicContent1 = 40,
        DynamicContent2 = 45,
        Top = 50,
        DynamicContent3 = 55,
    }

    /// <summary>Which side of the screen the canvas scales with.</summary>
    public enum MatchMode
    {
        Adaptive,
        MatchHeight,
        MatchWidth,
    }

    /// <param name="layer">A <see cref="Layer"/>; any other number means the popups.</param>
    public void InitLayout(int layer)
    {
        if (Global.canvas == null)
        {
            if (Global.gameStatus != GameStatus.Login && !(Utils.IsEditor && Transform.Parent != null))
                Debug.LogError($"Global.canvas is missing. gameStatus: {Global.gameStatus}, object: {Name}");
            return;
        }

        Transform.SetParent(Global.canvas.RootOf((Layer)layer)?.Transform, keepWorld: false);
        int? fixedOrder = (Layer)layer == Layer.Scene ? OrderOfMainPage() : null;
        Utils.SetGameLayer(Owner, fixedOrder ?? Utils.GetLayer(Owner), isGraphic: this.Get<Canvas>() == null);
    }

    /// <summary>Places the object above everything that the layer holds so far.</summary>
    private protected void EnterLayer(int layer)
    {
        InitLayout(layer);
        this.GetOrAdd<DynamicCanvasSortOrder>().InitAfterParentSet();
    }

    private int? OrderOfMainPage() =>
        Name.Contains("UILobbyMain") ? 10
        : Name.Contains("UIModeMainPage") || Name.Contains("UIHomeMainPage") ? 9
        : Name.Contains("UILevelPropellMainLobby") ? 0
        : null;
}
