/*
 * Lays out two windows from templates and hands their parts to the classes that run them. Story
 * builds a backdrop, the keeper, his text box, two answers and a skip button, and gives them to a
 * StoryWindow. Shrine builds a pop-up with three charm cards and gives their row to a
 * ShrineWindow. Answer and Skip are helpers of Story. The layout is fixed by the constants at the
 * top, some of which depend on one another.
 */
using Engine.Tweening;
using Velquin.Content.Lobby;

namespace Velquin.Content.Dungeon;

/// <summary>The windows in which the dungeon speaks: the lamp keeper, and the shrine with its charms.</summary>
internal static class StoryPages
{
    private const float BoxLeft = 520, BoxTop = 552, BoxWidth = 786, BoxHeight = 176, TextMargin = 52;
    /// <summary>
    /// The answers stand at 388 and 458, above the box, which begins at 552; a third at 528 would
    /// reach into it unless it were less than 24 high.
    /// </summary>
    private const float AnswerLeft = 786, AnswerTop = 388, AnswerPitch = 70, KeeperScale = 2.56f;
    /// <summary>
    /// Three cards and two gaps take 3 * 180 + 2 * 20 = 580, exactly the CharmsWidth of 700 - 2 *
    /// 60. Change one of these and the others must follow.
    /// </summary>
    private const float CharmWidth = 180, CharmHeight = 290, CharmGap = 20;
    private const float ShrineWidth = 700, CharmsLeft = 60, CharmsWidth = ShrineWidth - 2 * CharmsLeft;

    [Template(DungeonModule.StoryId)]
    private static void Story(RectTransform page)
    {
        page.AsPopUp<IlUIWin>(ModalType.NoneType);
        // The backdrop is itself a button, handed to the StoryWindow as its page.
        var backdrop = page.Block("Page", Palette.Dusk.WithAlpha(0.6f)).Pressable(shrinks: false);

        var speaker = page.EmptyChild("Speaker").Around(280, 730).Pin(Anchor.LowerCenter);
        speaker.Glow("Light", Palette.Gold.WithAlpha(0.4f)).Sized(700, 700).Around(0, -320);
        speaker.Playing("Story/entrance", clip => clip.X(speaker).From(-80).To(0, 0.35f, Ease.OutBack));
        var keeper = new KeeperPuppet(speaker, "Story", KeeperScale);

        var box = page.Panel("Window").At(BoxLeft, BoxTop, BoxWidth, BoxHeight).Pin(Anchor.LowerCenter);
        // The panel takes no presses, which leaves them to the backdrop behind it.
        box.TakesPointer = false;
        box.EmptyChild("Title").Around(189, 0).Piece("Story/plate")
            .Label("Label", "@Story.Keeper", TextStyle.Title with { Size = 24 }).Centered();
        var text = box.Prose("Text", size: 22).At(TextMargin, 42, BoxWidth - 2 * TextMargin, 110).Add<SpokenText>();
        // The text gets the speech of the keeper's puppet, so the keeper has to be built before
        // it.
        text.speech = keeper.Speech();
        text.typist = text.Add<PlayText>();
        text.typist.m_Conetnt = text.Get<Text>()!;
        text.typist.m_ShowSpeed = 40;

        // The StoryWindow gets one CanvasGroup over both answers, while each answer has another of
        // its own for its entrance.
        var answers = page.Child("Answers");
        Answer(answers, 1);
        Answer(answers, 2);
        page.DrivenBy(new StoryWindow
        {
            text = text,
            page = backdrop,
            answers = answers.Add<CanvasGroup>(),
            next = box.EmptyChild("Next").Around(BoxWidth - 62, BoxHeight - 28).Piece("Story/next").Bobbing(2.5f, 0.8f).Owner,
            skip = Skip(page),
        });
    }

    [Template(DungeonModule.ShrineId)]
    private static void Shrine(RectTransform page)
    {
        var window = page.PopUp("@Dungeon.Shrine", ShrineWidth, 450);
        window.Label("Hint", "@Dungeon.Shrine.Hint", TextStyle.Muted with { Size = 18 }).At(CharmsLeft, 48, CharmsWidth, 30).Centered();
        var charms = window.Child("Charms").At(CharmsLeft, 104, CharmsWidth, CharmHeight);
        for (int number = 1; number <= 3; number++)
        {
            // The cards start at 0, 200 and 400, and the last ends at 580.
            var charm = charms.Inset($"Charm{number}").At((number - 1) * (CharmWidth + CharmGap), 0, CharmWidth, CharmHeight);
            charm.Glow("Light", Palette.Lamp.WithAlpha(0.35f)).Sized(200, 200).Around(CharmWidth / 2, 80);
            charm.EmptyChild("Hook").Around(CharmWidth / 2, 14).Swaying(5, 2.4f, phase: number / 8f).Piece($"Story/charm-{number}");
            // The slot takes no presses of its own, because the whole card is the button.
            charm.Slot("Slot", 1).Around(CharmWidth / 2, 204).AsPart(pressable: false);
            charm.Label("Label", "", TextStyle.Name with { Size = 18 }).At(6, 248, CharmWidth - 12, 30).Centered().Shrinking();
            charm.Pressable();
        }
        // Only the row is handed over, so the cards are reached through it, as Charm1 to Charm3.
        page.DrivenBy(new ShrineWindow { charms = charms });
    }

    private static void Answer(RectTransform answers, int number)
    {
        const float seconds = 0.2f, interval = 0.08f;
        // Hidden and at alpha 0 from the start, so the face is not seen at full strength before
        // its entrance has faded it in.
        var face = answers.Piece("Story/choice").Named($"Answer{number}").Shown(false);
        face.At(AnswerLeft, AnswerTop + (number - 1) * AnswerPitch).Pin(Anchor.LowerCenter);
        var label = Words(face, Palette.Glow);
        var lit = face.Piece("Story/choice-lit").Fill().Shown(false);
        var group = face.Add<CanvasGroup>().With(group => group.Alpha = 0);
        // The lit plate fills the face and carries a second label with the same margins, so equal
        // words lie exactly over each other in both states.
        face.DrivenBy(new AnswerPart
        {
            button = face.Pressable(shrinks: false),
            group = group,
            label = label,
            lit = lit.Owner,
            litLabel = Words(lit, Palette.Lamp),
        });

        // Answer 1 runs from 0 to 0.2 and answer 2 from 0.08 to 0.28. As the times differ, each
        // number has a clip name of its own.
        float start = (number - 1) * interval;
        face.Playing($"Story/answer-{number}", clip =>
        {
            clip.X(face).From(40).At(start).To(0, seconds, Ease.OutCubic);
            clip.Alpha(group).From(0).At(start).To(1, seconds, Ease.OutQuad);
        });

        static Text Words(Image plate, Color color) =>
            plate.Label("Label", "", TextStyle.Name with { Color = color }).Fill(66, 0, 20, 0).Shrinking();
    }

    private static Button Skip(RectTransform page)
    {
        // The block is invisible but makes all of its 130 by 52 the button. The label and the line
        // below it both end at 90, which leaves the rest to the icon.
        var skip = page.Block("Skip", Color.Clear).Sized(130, 52).On(Anchor.UpperRight, -85, 40);
        skip.Label("Label", "@Story.Skip", TextStyle.Caption with { Size = 20 }).Fill(0, 0, 40, 0).Right();
        skip.Stripe("Line", Palette.Brass).At(48, 41, 42, 1.4f);
        skip.Piece("Story/skip").Around(110, 27);
        return skip.Pressable();
    }
}
