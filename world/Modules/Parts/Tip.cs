/// <summary>A line that scrolls across the screen and goes by itself.</summary>
public static class Tip
{
    public static void Show(string key, params object[] values) => GlobalScrollingTips.Instance.ShowTips(Localized.Of(key, values));
}
