/// <summary>Turns a figure, which is drawn looking right, to the walker when he is near.</summary>
public sealed class FacesWalker : ScriptComponent
{
    /// <summary>In the map's units: a little over two cells.</summary>
    private const float Range = 2.2f;

    public DungeonTile tile = null!;

    private Transform? _walker;

    public override void OnStart() => _walker = this.GetAbove<FloorView>()?.walker;

    public override void OnFrame()
    {
        if (_walker == null)
            return;

        Vector3 way = _walker.LocalPosition - tile.Transform.LocalPosition;
        if (way.Length() < Range)
            Transform.Face(way.X);
    }
}
