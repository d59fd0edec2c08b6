/*
 * Shows portraits, an image, a group and authored tweens side by side, and opens a battle's
 * starting window on request. Page collects the animated components in FadesDemo, whose Show, Hide
 * and StartBattle the buttons call; the tweens stand apart on a UIAnimator of their own. The
 * window is a template under BattleStartPath, and its swords are a skeleton that AddSwords puts
 * into the catalog under SwordsPath.
 */
using Engine.Skeletons;
using Engine.Tweening;

namespace Velquin.Content.Gallery;

/// <summary>Small animations of single graphics and of groups, and the window that opens a battle.</summary>
internal static class FadesPage
{
    private const string BattleStartPath = "Gallery/Fades/BattleStart", SwordsPath = "Gallery/Swords/Swords";

    [Page(Chapter.Client, "Fades", "Portraits turn in, images and whole groups fade, and authored tweens play side by side.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<FadesDemo>();
        var heads = page.Card("Portraits", 0, 0, 2);
        // The index serves twice: it gives qualities 2 to 5 and places the heads at 76, 194, 312
        // and 430.
        demo.Heads = [.. Enum.GetValues<Figure>().Take(4).Select((figure, i) =>
            heads.Portrait($"{figure}", figure, 96, quality: i + 2).Around(76 + i * 118, 100).Add<HeadAnimation>())];
        heads.Note("Each comes a little later than the one before.");

        var image = page.Card("One image", 2, 0);
        demo.Lantern = image.Icon("Lantern", "lantern", 120).On(Anchor.MiddleCenter, 0, -20).Add<FadeImage>();
        demo.Lantern.duration = 0.8f;
        image.Note("It is switched off once it has faded.");

        var group = page.Card("A group", 0, 1);
        demo.Group = group.Add<GraphicControlls>();
        demo.Group.graphics = group.Stars("Stars", lit: 5).On(Anchor.MiddleCenter, 0, 46).GetAllBelow<Graphic>();
        // A canvas group fades the slot as a whole, with its frame and icon, so it counts as one
        // part beside the stars.
        demo.Group.groupGraphics = [group.Slot("Slot", quality: 5, "sabre").On(Anchor.MiddleCenter, 0, -36).Add<CanvasGroup>()];
        group.Note("Six parts, faded as one.");

        Tweens(page.Card("Authored tweens", 1, 1, 2));

        var knobs = page.Knobs();
        knobs.Push("Show", ButtonKind.Lit).Calls(demo, nameof(demo.Show));
        knobs.Push("Hide").Calls(demo, nameof(demo.Hide));
        // The path travels as an argument and has to be the one that the template below is
        // registered under.
        knobs.Push("Start a battle").Calls(demo, nameof(demo.StartBattle), BattleStartPath);
    }

    private static void Tweens(RectTransform card)
    {
        // One icon for each AnimatorType, matched by index: a further type needs a further icon
        // here, or the lookup below runs out of range.
        Transform[] icons = [.. ((string[])["boots", "gem", "dice", "soul"]).Select((icon, i) =>
            card.Icon(icon, icon, 64).Around(76 + i * 118, 120).Transform)];
        card.Add<UIAnimator>().animatorPropertys = [.. Enum.GetValues<AnimatorType>().SelectMany((type, i) =>
        {
            // The way back ends at the icon's own position, which is read here, so the icon must
            // have been placed before.
            var back = new AnimatorProperty
            {
                target = [icons[i]], animatorType = type, animatorTime = 0.5f, animatorEaseType = Ease.InOutQuad,
                startAnimatorDelayTime = 0.7f + 0.1f * i,
                animatorMoveEndValue = icons[i].LocalPosition, animatorScaleEndValue = Vector3.One, animatorAlphaEndValue = 1,
            };
            // Copies target, type and the time of 0.5 from the way back, and changes only the
            // ends, the ease and the delay. For the third icon the way out runs from 0.2 to 0.7
            // and the way back from 0.9 to 1.4, so they do not overlap on the same target.
            var away = back with
            {
                animatorEaseType = Ease.OutBack, startAnimatorDelayTime = 0.1f * i,
                animatorMoveEndValue = back.animatorMoveEndValue + new Vector3(0, 60, 0), animatorScaleEndValue = new Vector3(1.5f),
                animatorRotationEndValue = new Vector3(0, 0, 135), animatorAlphaEndValue = 0.2f,
            };
            return (AnimatorProperty[])[away, back];
        })];
        card.Note("Press P: a move, a scale, a turn and a fade.");
    }

    [Template(BattleStartPath)]
    private static void BattleStart(RectTransform page)
    {
        var window = page.AsWindow<UIBattleStart>(BaseLayout.Layer.Popup, ModalType.NormalType);
        var band = page.Block("Band", Palette.Night).At(0, 285, Catalog.Screen.X, 180).Pin(Anchor.MiddleCenter).Widen();
        band.Glow("Light", Palette.Coral).Fill(200, -20);
        band.Divider("Above", 900).On(Anchor.UpperCenter);
        band.Divider("Below", 900).On(Anchor.LowerCenter);
        window.startGraphic = page.EmptyChild("Swords").On(Anchor.MiddleCenter).Add<SkeletonGraphic>();
        // Needs the entry that AddSwords registers, so that has to be in the catalog before this
        // template is built.
        window.startGraphic.Data = Catalog.Get<SkeletonData>(SwordsPath);
    }

    /// <summary>A skeleton of one bone: crossed swords that strike the screen, tremble and vanish.</summary>
    [Assets]
    private static void AddSwords()
    {
        var swords = Sprites.Icon("swords");
        // The swords start at 2.4 times their size, hit 0.92 at 0.2 seconds, settle at 1, swell
        // slightly to 1.06 at one second and are gone at 1.2.
        Curve size = new(new(0, 2.4f), new(0.2f, 0.92f, -9), new(0.32f, 1), new(1, 1.06f), new(1.2f, 0, -9));
        // The tremble: from -25 by way of 5 and -3 to rest at 0.4 seconds, well before the swords
        // shrink.
        Curve tilt = Curve.Through((0, -25), (0.2f, 5), (0.3f, -3), (0.4f, 0));
        // Slot, attachment and bone find each other by name, so the strings here must match those
        // in the skeleton data below.
        SkeletonData.Attachment picture = new() { Slot = "swords", Name = "swords", Region = swords.PackedRect };
        // A square of 140 centred on the origin, so that scale and rotation work about the middle
        // of the picture.
        picture.Area = new Rect(-70, -70, 140, 140);
        SkeletonAnimation.BoneKeys strike = new() { Bone = "root", ScaleX = size, ScaleY = size, Rotation = tilt };
        // The length of 1.2 is the time of the last key in size; a shorter one would cut off the
        // vanishing.
        Catalog.Add(SwordsPath, new SkeletonData
        {
            Picture = swords.Texture,
            Bones = [new() { Name = "root" }],
            Slots = [new() { Name = "swords", Bone = "root", Attachment = "swords" }],
            Skins = [new() { Attachments = [picture] }],
            Animations = [new() { Name = "animation", Length = 1.2f, Bones = [strike] }],
        });
    }
}
