/*
 * Shows the shaking components on five cards, grouped by when they move: while idle, on being
 * enabled, or on demand. Shaking adds a UIShaker of a given type and hands the element back, so it
 * fits into the chains that build the cards. The first four cards are given to ShakersDemo for its
 * Replay, while the last one has a Shaker of its own that the knobs start and stop.
 */
namespace Velquin.Content.Gallery;

/// <summary>The motions that elements make by themselves.</summary>
internal static class ShakersPage
{
    private static readonly string[] Goods = ["sabre", "helm", "gourd", "scroll"];

    [Page(Chapter.Client, "Shakers", "Elements pop or drop in when they are enabled, breathe to be noticed, and jitter when they are hit.")]
    private static void Page(RectTransform page)
    {
        var breath = page.Card("Breath", 0, 0);
        var mail = breath.Icon("Mail", "mail", 72).On(Anchor.MiddleCenter, -54, -24).Shaking(UIShaker.ShakeType.ButtonBreathAnimation);
        // Kept for the flag below, which enables and disables the image to show the letter with
        // and without its point.
        var redPoint = mail.RedPoint();
        breath.Icon("Chest", "chest", 72).On(Anchor.MiddleCenter, 54, -24).Add<ButtonShaker>().shakeType =
            ButtonShaker.ShakeType.gapScaleWithRedPoint;
        breath.Note("Every five seconds; the letter only while its red point shows.");

        var pop = page.Card("Appear", 1, 0);
        // Two columns and two rows: index 3 lies at 72 + 90 = 162 across and 54 + 90 = 144 down.
        // The quality runs from 2 to 5.
        foreach (var (i, icon) in Goods.Index())
            pop.Slot(icon, quality: i + 2, icon).Around(72 + i % 2 * 90, 54 + i / 2 * 90).Shaking(UIShaker.ShakeType.listItemAppearScale);
        pop.Note("Grows past its size and settles.");

        var activation = page.Card("Activation", 2, 0);
        // Shaking returns the button itself, which is why the red point can be added in the same
        // chain.
        activation.Button("Claim", "Claim", ButtonKind.Lit).On(Anchor.MiddleCenter, 0, -24)
            .Shaking(UIShaker.ShakeType.ActiveButtonEffect).RedPoint();
        activation.Note("Springs up, then breathes.");

        var drop = page.Card("Drop", 0, 1, 2);
        foreach (var (i, icon) in Goods.Index())
        {
            // The shaker sits on an empty place and the slot is its first child, because that
            // child is what falls. Put on the slot itself, it would have nothing of the icon's
            // size to move as a whole.
            var place = drop.Child(icon).Sized(72, 72).Around(88 + i * 110, 130).Shaking(UIShaker.ShakeType.listItemAppearDrop);
            place.Slot("Slot", quality: i + 2, icon);
        }

        drop.Note("The element keeps its place in the list; its first child falls into it.");

        var jitter = page.Card("Jitter", 2, 1);
        jitter.Note("Comes back to its exact pose.");
        var shaker = jitter.Portrait("Portrait", Figure.Lancer, 120, quality: 5).On(Anchor.MiddleCenter, 0, -16).Add<Shaker>();
        shaker.positionRange = new Vector3(10, 10, 0);
        shaker.eulerAnglesRange = new Vector3(0, 0, 6);
        // Set before the dial below is made, because the dial takes this value as its start.
        shaker.duration = 0.5f;

        var knobs = page.Knobs();
        // The jitter card is left out, since its motion is started by Shake and not by being
        // enabled.
        var demo = page.Add<ShakersDemo>().With(demo => demo.Cards = [breath.Owner, pop.Owner, activation.Owner, drop.Owner]);
        knobs.Push("Enable them again", ButtonKind.Lit).Calls(demo, nameof(demo.Replay));
        knobs.Flag("Red point", isOn: true).Drives(image => image.IsEnabled, redPoint);
        knobs.Push("Shake").Calls(shaker, nameof(shaker.Shake));
        knobs.Dial("Seconds (0: endless)", 0, 2, shaker.duration).Drives(target => target.duration, shaker);
        knobs.Push("Stop").Calls(shaker, nameof(shaker.Stop));
    }

    /// <summary>
    /// Returns the element and not the new shaker. Each call adds one more UIShaker, so call it
    /// once for an element.
    /// </summary>
    private static T Shaking<T>(this T element, UIShaker.ShakeType type) where T : Component =>
        element.With(_ => element.Add<UIShaker>().shakeType = type);
}
