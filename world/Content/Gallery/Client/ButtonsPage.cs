/*
 * Lays out six cards, each with a button and a label for its count, and then adds one behaviour to
 * each or adjusts one that it has. The local function Counted builds a card and returns its
 * button, so that the caller can go on configuring it. The knobs below change these components
 * directly, without a demo for the page.
 */
namespace Velquin.Content.Gallery;

/// <summary>What can be added to a button.</summary>
internal static class ButtonsPage
{
    [Page(Chapter.Client, "Buttons", "Buttons give way and click. Some wait for a long press, repeat while held, or rest after a click.")]
    private static void Page(RectTransform page)
    {
        Button Counted(string title, int column, int row, string note, ButtonKind kind = ButtonKind.Dark)
        {
            var card = page.Card(title, column, row);
            var button = card.Button("Button", "Press", kind).Around(117, 120);
            button.Add<ButtonDemo>().Count = card.Label("Count", "0", TextStyle.Amount with { Size = 40 }).At(0, 14, 235, 56).Centered();
            card.Note(note);
            return button;
        }

        // Button is expected to have put the scale and the click sound on already: they are
        // fetched here, not added, and a missing one would fail at its first use.
        var plain = Counted("Feedback", 0, 0, "Shrinks and clicks.", ButtonKind.Lit).Get<UIButtonScale>()!;
        Counted("Another sound", 1, 0, "Names a sound of its own.").Get<UIClickSound>()!.clickAudioName = "UI_reward.ogg";
        var cooling = Counted("Cooldown", 2, 0, "Grey for two seconds after a click.", ButtonKind.Jade).Add<ButtonWithCd>();
        var once = Counted("Long press", 0, 1, "Counts once when held.").Add<LongPressButton>();
        var often = Counted("Repeating", 1, 1, "Counts for as long as it is held.").Add<LongPressButton>();
        var eager = Counted("At once, then repeating", 2, 1, "Also counts the press itself.").Add<LongPressButton>();
        often.isLooped = true;
        eager.isLooped = true;
        eager.isStartInvoke = true;

        var knobs = page.Knobs();
        // One dial drives both axes, so the button keeps its proportions.
        knobs.Dial("Scale while pressed", 0.6f, 1.2f, 0.85f)
            .Drives(press => press.m_pressedScale.X, plain).Drives(press => press.m_pressedScale.Y, plain);
        knobs.Dial("Seconds of a long press", 0.2f, 2, 0.9f).Drives(press => press.LongPressDuration, once);
        // Both looping buttons share this dial; the one that counts once has its own above.
        knobs.Dial("Seconds to repeat", 0.04f, 1, 0.15f).Drives(press => press.LongPressDuration, often, eager);
        knobs.Push("End the cooldown").Calls(cooling, nameof(cooling.EnableButtonByHand));
    }
}
