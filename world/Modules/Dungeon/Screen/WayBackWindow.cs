/// <summary>Asks whether to leave the dungeon or to begin its floor anew, and closes with the <see cref="Way"/>.</summary>
public sealed class WayBackWindow : Part
{
    public required Button leave, beginAnew;

    /// <summary>What the player can choose.</summary>
    public enum Way { Leave, BeginAnew }

    public void OnCreate()
    {
        leave.Clicked.Add(() => sceneObject.Get<UIWin>()!.Close(Way.Leave));
        beginAnew.Clicked.Add(() => sceneObject.Get<UIWin>()!.Close(Way.BeginAnew));
    }
}
