/*
 * Shows three signs with a red point of different looks and a menu sign that watches the keys of
 * all three. Flags in the knobs write the keys through RedPointDemo, and Watch gives each sign the
 * components that listen. Signs and flags are joined only by the key's text.
 */
namespace Velquin.Content.Gallery;

/// <summary>Red points of each look, and one that watches all the others.</summary>
internal static class RedPointsPage
{
    /// <summary>
    /// The icon's name is also the key, so changing a picture here changes the key for the sign,
    /// its flag and the menu together.
    /// </summary>
    private static readonly (string Icon, MsgHintType Look)[] Entries =
        [("mail", MsgHintType.NormalRedPoint), ("bag", MsgHintType.NewPoint), ("chest", MsgHintType.UpPoint)];

    [Page(Chapter.Client, "Red points", "Each point watches keys in the player's data. The knobs only write those keys.")]
    private static void Page(RectTransform page)
    {
        var knobs = page.Knobs();
        foreach (var (i, (icon, look)) in Entries.Index())
        {
            Watch(page.Card($"{look}", i, 1).Sign(icon, icon, size: 96), look, icon);
            // A separate RedPointDemo for each entry, since each holds a single key.
            knobs.Flag($"Something in the {icon}", true)
                .Drives(hint => hint.IsSet, knobs.Add<RedPointDemo>().With(hint => hint.Key = icon));
        }

        var menu = page.Card("An entry that leads to all three", 0, 0, columns: 3);
        Watch(menu.Sign("Menu", "lantern", size: 96, lit: true), MsgHintType.NormalRedPoint, [.. Entries.Select(entry => entry.Icon)]);
        menu.Note("It stays lit until the last of them is gone.");
    }

    private static void Watch(Button entry, MsgHintType look, params string[] keys)
    {
        var listener = entry.Add<UINewMsgHintListener>();
        listener._msgHintType = look;
        listener._objHintImage = entry.RedPoint().Scaled(1.5f).Owner;
        // The keys go to a component of their own beside the listener, which holds just the look
        // and the image.
        entry.Add<RedPointWatchDemo>().Keys = keys;
    }
}
