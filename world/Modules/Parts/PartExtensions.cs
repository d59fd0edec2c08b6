/// <summary>What many parts do to their widgets.</summary>
public static class PartExtensions
{
    public static void Show(this Image image, string spritePath) => GraphicSetter.SetImageBySetter(spritePath, image);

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
