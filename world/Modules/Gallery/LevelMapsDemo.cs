/// <summary>Loads the places that are in view at first, and names the one that is tapped.</summary>
public sealed class LevelMapsDemo : ScriptComponent
{
    public DragMe Road = null!;

    public override void OnStart()
    {
        Road.clickAreaCallBack = place => GlobalScrollingTips.Instance.ShowTips($"This is the {place.Name}.");
        Road.RefreshUI(null);
    }
}
