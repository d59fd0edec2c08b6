/// <summary>Players' portraits, which the file host serves.</summary>
public static class Portraits
{
    public const string Folder = "portraits";

    /// <summary>
    /// A player's head names a hero. The address is made here, so that no player can send others to a host of his choice.
    /// </summary>
    public static void Show(this HeadImage image, string? head) =>
        image.SetHead(uint.TryParse(head, out uint hero) ? $"{UpdateSettings.Current.VersionRoot}/{Folder}/{hero}.png" : null, null);
}
