/*
 * Builds a gallery page for story text and stage effects. Page creates a PlotDemo and hands it a
 * wiping text, a typewriter inside a scroll view, an effect player and an eye, each on its own
 * object. The buttons call methods of the demo, while the two dials write straight to the wipe and
 * the typewriter, so those must exist before the knobs are made.
 */
namespace Velquin.Content.Gallery;

/// <summary>What a story screen is told with.</summary>
internal static class PlotTextPage
{
    /// <summary>
    /// Shared by both texts; the typed one overrides the size with 20, so a new size here changes
    /// the wiped text alone.
    /// </summary>
    private static readonly TextStyle Telling = TextStyle.Body with { Size = 22 };

    [Page(Chapter.Client, "Plot text", "A typewriter, a wipe that uncovers line after line, an eye that opens, and effects by name.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<PlotDemo>();
        var wiped = page.Card("Wiped", 0, 0, columns: 3);
        wiped.Portrait("Speaker", Figure.Ferry, 110).At(14, 44);
        demo.Wipe = wiped.Add<PlayPlotText>();
        demo.Wipe.m_Conetnt = wiped.Paragraph("Text", "", Telling).At(150, 38, 610, 150).With(text => text.LineSpacing = 1.3f);
        demo.Wipe.fadeValue = 0.1f;
        demo.Next = wiped.Picture("Next", Sprites.Widget("chevron")).Tinted(Palette.Lamp).Around(745, 215).Bobbing(5, 0.8f).Owner;

        var view = page.Card("Typed", 0, 1).ScrollView("View", PageKit.RoomWidth, PageKit.RoomHeight).At(0, 0);
        demo.Typewriter = view.Add<PlayText>();
        // The paragraph goes into the view's content and not the view itself, so that it can
        // scroll. The typewriter gets the view as well, on the next line.
        demo.Typewriter.m_Conetnt = view.Content!.Paragraph("Text", "", Telling with { Size = 20 }).Fill(4, 0);
        demo.Typewriter.m_ScrollRect = view;
        demo.Typewriter.m_TextIndent = 2;

        var stage = page.Card("An eye, and effects", 1, 1, columns: 2);
        stage.Glow("Light", Palette.Lamp.WithAlpha(0.5f)).Sized(440, 260);
        stage.Actor("Hero", Figure.Dancer, 0.95f).Around(253, 226);
        demo.Effects = stage.EmptyChild("Effects").Add<UIEffectAni>();
        demo.Eye = stage.Child("Eye").Add<UIBlackEye>();
        stage.Add<PlayAudioOnAwake>().audioName = "UI_reward.ogg";

        var knobs = page.Knobs();
        knobs.Push("Tell it again", ButtonKind.Lit).Calls(demo, nameof(demo.Tell));
        knobs.Push("Show it all").Calls(demo, nameof(demo.Skip));
        // Both dials drive a field called m_ShowSpeed, but in opposite senses: here a larger
        // number makes the wipe slower, while on the typewriter it means more characters a second.
        knobs.Dial("Slowness of the wipe", 0.05f, 0.6f, 0.2f).Drives(wipe => wipe.m_ShowSpeed, demo.Wipe);
        knobs.Dial("Characters a second", 2, 40, 16).Drives(typewriter => typewriter.m_ShowSpeed, demo.Typewriter);
        knobs.Push("Wake up").Calls(demo, nameof(demo.Wake));
        knobs.Push("Sparks").Calls(demo, nameof(demo.Play), PlotEffects.Sparks);
        knobs.Push("A blow").Calls(demo, nameof(demo.Play), PlotEffects.Blow);
    }
}
