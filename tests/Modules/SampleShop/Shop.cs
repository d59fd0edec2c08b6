/// <summary>Needs a table and texts of the content.</summary>
public static class Shop
{
    public static string Title(int shelf) => Language.GetText("Shop.Title") + Language.GetText("Shop.Shelf" + shelf);

    /// <summary>A slip of the pen, in a key that reaches the client by a detour.</summary>
    public static string Sign() => Localized("Sign.Opne");

    private static string Localized(string key) => Language.GetText(key);
}
