/*
 * Sets out twelve small objects on two cards: six that keep moving, and six that a timer, a fader
 * or a like component takes away. Thing gives each its captioned place and returns the object that
 * the components are hung on. SmallMotionsDemo is handed the gust's component and the list of
 * passing objects, and the two buttons call its methods by name.
 */
using Engine.Graphics;

namespace Velquin.Content.Gallery;

/// <summary>Components that keep an object moving, or take it away after a while.</summary>
internal static class SmallMotionsPage
{
    [Page(Chapter.Client, "Small motions",
        "Each of these components works alone on its object: it turns it, floats it, or switches it off in time.")]
    private static void Page(RectTransform page)
    {
        var moving = page.Card("For ever", 0, 0, columns: 3);
        var rotator = Thing(moving, 0, "Rotator", "gear").Add<UISimpleRotator>();
        rotator._rotateAxis = UISimpleRotator.RotateAxis.Z;
        Thing(moving, 1, "By steps", "coin").Add<Autorotation>().eulerAnglesVelocity = new Vector3(0, 3, 0);
        var body = Thing(moving, 2, "A body", "dice").Add<Body>();
        // With gravity left on, the die would drop out of its place instead of only turning.
        body.UsesGravity = false;
        body.Add<AngularVelocity>().angularVelocity = Vector3.UnitZ;
        Thing(moving, 3, "Floating", "lantern").Add<Floating>().radius = 20;
        var suspended = Thing(moving, 4, "Suspended", "soul").Add<Suspend>();
        suspended.suspendType = Suspend.SuspendType.UNIFORM;
        suspended.period = 1;
        suspended.range = new Vector3(16, 16, 0);
        var sky = Thing(moving, 5, "In a gust", "banner").Add<BackgroundRotate>();
        sky.speed = 1;

        var passing = page.Card("For a while", 0, 1, columns: 3);
        var demo = page.Add<SmallMotionsDemo>();
        demo.Sky = sky;
        var fading = Thing(passing, 2, "Fades").Scaled(170).Add<SpriteDrawer>().OverCards();
        fading.Sprite = Sprites.Icon("gem");
        // The object has to outlive its fade, because the demo keeps it in Passing to show it
        // again.
        fading.Add<AutoFadeOutSpriteRenderer>()._autoDestroy = false;
        // Each entry is the object that carries the component added last, reached through Owner,
        // and not the component itself.
        demo.Passing =
        [
            Thing(passing, 0, "One second", "potion").Add<AutoDeactive>().With(timer => timer.deactiveDelay = 1).Owner,
            Thing(passing, 1, "Two seconds", "gourd").Add<AutoDisableObject>().With(timer => timer.delayTime = 2).Owner,
            fading.Owner,
            Thing(passing, 3, "Until burnt out").Emitter("Sparks", Sprites.Icon("star"), 26, 60, 1.2f).Bursting(14)
                .Add<AutoDeactiveParticle>().Owner,
            Thing(passing, 4, "Falls, is put back", "ingot").Add<Body>().Add<AutoResetPosition>().Add<AutoDeactive>()
                .With(timer => timer.deactiveDelay = 0.4f).Owner,
            Thing(passing, 5, "A reward's model").Scaled(0.7f).Add<PropSpineController>()
                .With(prop => prop.spineNameOnEngineTemplate = ChestPart.Model).Add<AudoSpineDisposeGraphic>().Owner,
        ];

        var knobs = page.Knobs();
        knobs.Dial("Degrees a second", -360, 360, 90).Drives(turner => turner._rotateSpeed, rotator);
        knobs.Push("A gust").Calls(demo, nameof(demo.Gust));
        knobs.Push("Show them again", ButtonKind.Lit).Calls(demo, nameof(demo.ShowAgain));
    }

    /// <summary>
    /// The icon is a child of the returned object and so moves, turns and vanishes with it, while
    /// the caption belongs to the card and stays. Without an icon the object is left empty for the
    /// caller to fill.
    /// </summary>
    private static RectTransform Thing(RectTransform card, int index, string caption, string? icon = null)
    {
        const float Width = 129;
        card.Label("Caption", caption, TextStyle.Muted with { Size = 14 }).At(index * Width, 200, Width, 24).Centered();
        // The half puts the object in the middle of its column: index 2 lies at 2.5 * 129 = 322.5,
        // over a caption that runs from 258 to 387. Six columns take 774.
        var thing = card.EmptyChild(caption).Around((index + 0.5f) * Width, 100);
        if (icon != null)
            thing.Icon("Icon", icon, 84);
        return thing;
    }
}
