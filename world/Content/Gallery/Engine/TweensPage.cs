/*
 * Gives each kind of tween an icon or counter on its own card and hands these to TweensDemo. Page
 * only places them; the clock's speed, the pause and the restart all go through the demo.
 */
namespace Velquin.Content.Gallery;

/// <summary>The kinds of tween, each on a thing of its own.</summary>
internal static class TweensPage
{
    [Page(Chapter.Engine, "Tweens", "Paths, jumps, shakes, punches, sequences and counted values, all on the game's clock.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<TweensDemo>();
        demo.Moth = page.Card("Path", 0, 0).Icon("Flame", "fire", 56).Area();
        demo.Peach = page.Card("Jump", 1, 0).Icon("Peach", "peach", 56).On(Anchor.MiddleCenter, -80, 60).Area();
        demo.Chest = page.Card("Shake", 2, 0).Icon("Chest", "chest", 96).Area();
        demo.Mask = page.Card("Punch", 0, 1).Icon("Mask", "mask", 96).Area();
        // Keeps the picture itself where the other icons give only their area, so the demo can
        // reach more than its place.
        demo.Dice = page.Card("Sequence", 1, 1).Icon("Dice", "dice", 72);
        // The counter is found by the name "Amount" inside the currency plate and starts at "0".
        demo.Amount = page.Card("Value", 2, 1).Currency("Coins", "coin", "0", 170, plus: false).Find<Text>("Amount");

        var knobs = page.Knobs();
        knobs.Dial("Speed of the clock", 0, 3, 1).Drives(clock => clock.Speed, demo);
        knobs.Flag("Paused").Drives(tweens => tweens.IsPaused, demo);
        knobs.Push("Start again").Calls(demo, nameof(demo.Restart));
    }
}
