namespace Engine.Graphics;

/// <summary>The names of the sorting layers in the order of drawing. The project settings replace the ones given here.</summary>
public static class SortingLayers
{
    public const string Default = "Default";

    internal static readonly string[] Defaults = [Default, "GameLayer", "UI"];

    public static IReadOnlyList<string> Names { get; internal set => DrawOrder.Set(ref field, value); } = Defaults;

    /// <summary>An unknown name counts as the first layer.</summary>
    internal static SortOrder OrderOf(string layer, int order)
    {
        int number = Names.Count - 1;
        while (number > 0 && Names[number] != layer)
            number--;
        return new SortOrder(number, order);
    }
}
