/*
 * Sets up three flights for FlutterDemo: coins from a chest to a purse, a peach from a slot to a
 * bag, and a rune around its home slot. Coins and Loot build their cards and fill in the demo's
 * fields, with start, target and curves set on the flying components. The buttons then only call
 * Collect, Pack and Toss. The dial for the shortest flight reads demo.Coins, so Coins has to run
 * before the knobs are made.
 */
namespace Velquin.Content.Gallery;

/// <summary>Rewards on their way to where they are kept.</summary>
internal static class FlutterPage
{
    private static readonly Curve Smooth = new(new(0, 0), new(1, 1));

    [Page(Chapter.Client, "Flutter", "Icons fly along authored curves: by way of a random bend, straight, or back to their anchor.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<FlutterDemo>();
        Coins(page.Card("By way of a bend", 0, 0, 3), demo);
        Loot(page.Card("Straight", 0, 1, 2), demo);

        var home = page.Card("Back to its anchor", 2, 1).Slot("Slot", quality: 5).On(Anchor.MiddleCenter);
        demo.Rune = home.Icon("Rune", "rune", 56).On(Anchor.MiddleCenter).Add<UIMazeFlutterEffect>().With(rune => rune.posCirve = Smooth);

        var knobs = page.Knobs();
        knobs.Push("Collect the coins", ButtonKind.Lit).Calls(demo, nameof(demo.Collect));
        knobs.Dial("Shortest flight", 0.3f, 1.3f, 1).Drives(coin => coin.animaTimeMin, demo.Coins);
        knobs.Push("Pack the peach").Calls(demo, nameof(demo.Pack));
        knobs.Push("Toss the rune").Calls(demo, nameof(demo.Toss));
    }

    private static void Coins(RectTransform card, FlutterDemo demo)
    {
        card.Glow("Light", Palette.Lamp.WithAlpha(0.3f)).Sized(220, 220).Around(140, 130);
        card.Icon("Chest", "chest", 104).Around(140, 140);
        var purse = card.Currency("Purse", "coin", "0", plus: false).Around(680, 30);
        // An empty target at the height of the purse, 52 left of its centre, so the coins do not
        // head for the middle of the bar.
        var target = card.EmptyChild("Target").Around(628, 30);
        demo.Amount = purse.GetBelow<Text>()!;
        // All twelve coins lie hidden on one spot over the chest; only their flights spread them
        // out.
        demo.Coins = [.. Enumerable.Range(0, 12).Select(number => Coin(card.Icon($"Coin{number}", "coin", 40).Around(140, 120), target))];
        card.Note("Each coin draws its own bend and its own time.");
    }

    private static UIFlutterEffect Coin(Image icon, Transform target) => icon.Shown(false).Add<UIFlutterEffect>().With(coin =>
    {
        coin.commonIcon = icon;
        // The range is even about zero, so bends go to either side.
        coin.offSetParamMin = -80;
        coin.offSetParamMax = 80;
        // At 0.35 the curve has reached only 0.14, so a coin lingers near the chest and covers
        // most of the way late.
        coin.posCirve = new(new(0, 0, 0, 1.2f), new(0.35f, 0.14f, 0.1f, 0.1f), new(1, 1, 2.4f));
        coin.scaleCirve = new(new(0, 1), new(0.25f, 1.3f), new(1.3f, 0.8f));
        // The start is the coin's own transform, so the caller places the icon before it passes it
        // in.
        coin.SetStartPos(icon.Transform);
        coin.SetTargetPos(target);
    });

    private static void Loot(RectTransform card, FlutterDemo demo)
    {
        var slot = card.Slot("Slot", quality: 3, "peach", count: "12").Around(90, 105);
        var bag = card.Icon("Bag", "bag", 84).Around(420, 105);
        demo.Peach = card.Icon("Peach", "peach", 56).Shown(false).Owner;
        // The carrier is an empty object that flies by itself; the peach is a separate hidden
        // object, which the demo gets beside it.
        demo.Carrier = card.EmptyChild("Carrier").Add<UIFlutterEffect>().With(carrier =>
        {
            carrier.posCirve = Smooth;
            // The item's scale falls from 1.4 to 0.5 on its way into the bag.
            carrier.itemScalCurve = Curve.Linear(0, 1.4f, 1, 0.5f);
            carrier.SetStartPos(slot.Transform);
            carrier.SetTargetPos(bag.Transform);
        });
        card.Note("What it carries is gone when it arrives.");
    }
}
