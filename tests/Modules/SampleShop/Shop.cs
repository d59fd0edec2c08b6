/// <summary>Needs a table and a text of the content; the packer cannot know the second key.</summary>
public static class Shop
{
    public static string Title(int shelf) => Language.GetText("Shop.Title") + Language.GetText("Shop.Shelf" + shelf);
}
