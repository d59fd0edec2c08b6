/// <summary>An item or a skill in the frame of its quality.</summary>
public sealed class SlotPart : PressablePart
{
    public required Image frame, icon;
    public required Text level, count;
    /// <summary>
    /// Show leaves this alone, so a refilled slot keeps its mark until other code changes it.
    /// </summary>
    public required SceneObject chosen;

    public void Show(ITEM_CONF item, string count = "", string level = "") => Show(item.Quality, item.Icon, count, level);

    public void ShowEmpty() => Show(0, "");

    public void Show(uint quality, string iconPath, string count = "", string level = "")
    {
        // Quality 3 takes slot-3, while 0 takes slot-empty.
        frame.Show(quality == 0 ? "ArtRes/Common/slot-empty" : $"ArtRes/Common/slot-{quality}");
        icon.Owner.Active = iconPath != "";
        icon.Show(iconPath);
        // Written even when empty, so that a reused slot loses its former texts.
        this.count.Content = count;
        this.level.Content = level;
    }
}
