/// <summary>The name over a region of the road, which has a lock until the party gets there.</summary>
public sealed class RegionNamePart : Part
{
    public required Text name;
    public required SceneObject padlock;

    public void Show(uint region, bool isReached)
    {
        name.Content = Localized.Of(TableRow.Get<CHAPTER_CONF>(region).Name);
        name.Color = name.Color.WithAlpha(isReached ? 1 : 0.6f);
        padlock.Active = !isReached;
    }
}
