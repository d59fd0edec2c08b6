/*
 * Builds a gallery page with one card for each input helper: drawing, shaking, pinching, and three
 * ways of hitting a shape that is no rectangle. Page attaches each helper to the picture it
 * watches and stores most of them in a TouchDemo; the pinched peach needs no field there. Rhomb
 * sets up the parallelogram, whose corners are objects of their own.
 */
using Engine.Input;

namespace Velquin.Content.Gallery;

/// <summary>The small helpers that listen to pointer, fingers and device.</summary>
internal static class TouchPage
{
    [Page(Chapter.Client, "Touch", "Draw, shake, pinch, and point at shapes that are no rectangles.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<TouchDemo>();
        var drawing = page.Card("A stroke", 0, 0, columns: 2);
        demo.Pad = drawing.Inset("Well").Child("Pad").Fill(6).Add<RawImage>().Add<GLBegin>();
        drawing.Note("Draw one stroke here. It appears when you let go.\n");

        var shaken = page.Card("Shaking", 2, 0);
        demo.Shaken = shaken.Icon("Dice", "dice", 104).AboveNote().Add<Mobilephoneshake>();
        shaken.Note("The space bar shakes a desktop.");

        var pinched = page.Card("Pinching", 3, 0);
        // The limits let the peach go from half its size to twice.
        pinched.Icon("Peach", "peach", 90).AboveNote().Add<SimpleScaleWithCallBack>()
            .With(pinch => (pinch.minValue, pinch.maxValue) = (0.5f, 2));
        pinched.Note("Control and the wheel.");

        Rhomb(page.Card("Inside a parallelogram", 0, 1, columns: 2), demo);

        var ring = page.Card("By its pixels", 2, 1);
        // The chain ends on the helper, so the image is fetched back from the same object for the
        // demo. The exclamation mark relies on Block having made one.
        demo.Ring = ring.Block("Ring", Palette.Gold).Sized(150, 150).AboveNote().Pressable().Add<ButtonTest>().Get<Image>()!;
        ring.Note("A click in the hole does nothing.");

        var body = page.Card("By its collider", 3, 1);
        var ball = body.Icon("Gem", "gem", 104).AboveNote().Add<Collider>();
        ball.Shape = ColliderShape.Sphere;
        // The collider is as wide as the icon, 104, so the two sizes should change together.
        ball.Size = new Vector3(104);
        demo.Tapped = ball.Add<RaycastHelper>();
        body.Note("A ray from the camera finds it.");
    }

    /// <summary>
    /// Marks three corners of the shape with empty children: the middles of its left, upper and
    /// lower edges. On 440 by 210 these lie at (0, 105), (220, 0) and (220, 210) from the upper
    /// left. Being anchored, they follow the shape when it is resized.
    /// </summary>
    private static void Rhomb(RectTransform card, TouchDemo demo)
    {
        var shape = card.Picture("Rhomb", PageKit.Shape("rhomb")).Sized(440, 210).On(Anchor.MiddleCenter);
        demo.Rhomb = shape.Add<PointerInChecker>();
        demo.Rhomb._o = Corner(Anchor.MiddleLeft);
        demo.Rhomb._a = Corner(Anchor.UpperCenter);
        demo.Rhomb._b = Corner(Anchor.LowerCenter);
        shape.Label("Hint", "Point here", TextStyle.Strong).Centered();

        RectTransform Corner(Anchor anchor) => shape.EmptyChild($"{anchor}").On(anchor);
    }
}
