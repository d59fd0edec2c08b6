/// <summary>What many parts do to their widgets.</summary>
public static class PartExtensions
{
    public static void Show(this Image image, string spritePath) => GraphicSetter.SetImageBySetter(spritePath, image);

    /// <summary>A player's portrait is the head of a hero, whose id it names.</summary>
    public static void ShowHead(this Image image, string? head) =>
        image.Show(uint.TryParse(head, out uint id) && Rows.Find<HERONEW_CONF>(id) is { } hero ? hero.Card : "ArtRes/Heads/lancer");

    /// <summary>Calls back with the number of the tab that has been chosen.</summary>
    public static void OnChosen(this ToggleGroup tabs, Action<int> choose)
    {
        foreach (var (number, tab) in tabs.GetAllBelow<Toggle>(inactive: true).Index())
        {
            tab.Changed.Add(isOn =>
            {
                if (!isOn)
                    return;
                AudioPlayer.Play("UI_click_button.ogg");
                choose(number);
            });
        }
    }
}
