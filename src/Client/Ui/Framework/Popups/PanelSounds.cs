/// <summary>The sounds of popups and slider panels. The odd names are those of the clips.</summary>
public static class PanelSounds
{
    public const string Show = "AudioNames.PanelShow";
    public const string Hide = "AudioNames.PanelHide";
    public const string Pop = " AudioNames.PanelShow";
}
