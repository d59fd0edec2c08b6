/*
 * Offers two cards of buttons, one for rising tips and one for the banner. A single TipsDemo on
 * the page serves both: each button calls one of its methods by name and passes its own message
 * along.
 */
namespace Velquin.Content.Gallery;

/// <summary>The two ways to tell the player something in passing.</summary>
internal static class TipsPage
{
    [Page(Chapter.Client, "Tips", "Short messages rise from the middle and make room for the next. The banner queues its own at the top.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<TipsDemo>();
        var rising = page.Card("Rising tips", 0, 0, 2, 2);
        rising.Note("Click quickly: the older ones move up and fade.");
        var banner = page.Card("Top banner", 2, 0, 2, 2);
        banner.Note("A message that is too long for the banner runs through it.");

        Buttons(rising, nameof(demo.Rise), ("A short one", "Saved"), ("A Chinese one", "铜钱不足，先去市集看看吧"),
            ("With mark-up", "Received <color=#8EDDB9>Jade peach x 3</color>"));
        Buttons(banner, nameof(demo.Announce), ("A short one", "The ferry leaves in five minutes."),
            ("A long one", "今夜子时，琥珀渡千灯齐放 · At midnight a thousand lanterns rise over Amber Ferry, and every traveller is invited."));

        // Builds one card's column of buttons. The method is named once for the whole card, and
        // the label and the message come in pairs, so another sample needs only another pair. The
        // name has to be that of a method on demo that takes one string.
        void Buttons(RectTransform card, string method, params (string Label, string Message)[] messages)
        {
            var column = card.Child("Buttons").Fill(0, 220, 0, 40).InColumn(spacing: 14);
            foreach (var (label, message) in messages)
                column.Push(label).Calls(demo, method, message);
        }
    }
}
