/// <summary>What many parts do to their widgets.</summary>
public static class PartExtensions
{
    public static void Show(this Image image, string spritePath) => GraphicSetter.SetImageBySetter(spritePath, image);

    /// <summary>Shows or hides the placeholder of an empty list.</summary>
    public static void ShowIf(this NoMessageWrapper placeholder, bool isEmpty)
    {
        // The first activation creates it, whereupon it hides itself.
        placeholder.Owner.Active = isEmpty;
        placeholder.Owner.Active = isEmpty;
    }
}
