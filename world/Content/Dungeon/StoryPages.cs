using Engine.Animation;
using Velquin.Content.Lobby;

namespace Velquin.Content.Dungeon;

/// <summary>The windows in which the dungeon speaks: the lamp keeper, and the shrine with its charms.</summary>
internal static class StoryPages
{
    private const float BoxLeft = 520, BoxTop = 552, BoxWidth = 786, BoxHeight = 176;
    private const float CharmWidth = 180, CharmHeight = 290;

    [Template(DungeonModule.StoryId)]
    private static void Story(RectTransform page)
    {
        page.AsWindow<IlUIWin>(BaseLayout.Layer.Popup);
        var veil = page.Fading((0, 0), (0.25f, 1)).Block("Page", Palette.Dusk.WithAlpha(0.62f)).Pressable(shrinks: false);
        var stage = page.Child("Stage").Sized(Catalog.Screen.X, Catalog.Screen.Y).Pin(Anchor.LowerCenter);

        var speaker = stage.Point("Speaker").Around(280, 730);
        speaker.Glow("Light", Palette.Gold.WithAlpha(0.4f)).Sized(700, 700).Around(0, -320);
        var body = speaker.Point("Body").Swaying(0.5f, 2.4f);
        body.Piece("Story/keeper");
        var beard = body.Piece("Story/beard", 77, -307).Swaying(2, 0.32f);

        var box = stage.Panel("Box").At(BoxLeft, BoxTop, BoxWidth, BoxHeight).With(panel => panel.TakesPointer = false);
        box.Point("Name").Around(189, 0).Piece("Story/plate")
            .Label("Label", "@Story.Keeper", TextStyle.Title with { Size = 24 }).Centered();
        var typist = box.Prose("Text", size: 22).At(52, 42, BoxWidth - 104, 110).Add<PlayText>();
        typist.m_Conetnt = typist.Get<Text>()!;
        typist.m_ShowSpeed = 40;

        var answers = stage.Child("Answers");
        for (int number = 1; number <= 2; number++)
        {
            var answer = answers.Piece("Story/choice").Around(1046, 347 + 70 * number).Shown(false).Fading((0, 0), (0.2f * number, 1));
            answer.Owner.Name = $"Answer{number}";
            answer.Pressable(shrinks: false).Label("Label", "", TextStyle.Name).Fill(66, 0, 20, 0).Shrinking();
        }

        page.DrivenBy(new StoryWindow
        {
            typist = typist,
            page = veil,
            speaker = speaker,
            talking = beard.Get<ClipPlayer>()!,
            answers = answers,
            next = box.Point("Next").Around(BoxWidth - 62, BoxHeight - 28).Piece("Story/next").Bobbing(3, 0.8f).Owner,
            skip = page.Button("Skip", "@Story.Skip", width: 120, height: 44).On(Anchor.UpperRight, -90, 210),
        });
    }

    [Template(DungeonModule.ShrineId)]
    private static void Shrine(RectTransform page)
    {
        var window = page.PopUp("@Dungeon.Shrine", 700, 450);
        window.Label("Hint", "@Dungeon.Shrine.Hint", TextStyle.Muted with { Size = 18 }).At(40, 48, 620, 30).Centered();
        var charms = window.Child("Charms").At(40, 104, 620, CharmHeight);
        for (int number = 1; number <= 3; number++)
        {
            var charm = charms.Well($"Charm{number}").At(20 + (number - 1) * (CharmWidth + 20), 0, CharmWidth, CharmHeight);
            charm.Glow("Light", Palette.Lamp.WithAlpha(0.35f)).Sized(200, 200).Around(CharmWidth / 2, 80);
            charm.Point("Hook").Around(CharmWidth / 2, 14).Swaying(5, 2.4f, phase: number / 8f).Piece($"Story/charm-{number}");
            charm.Slot("Slot", 1).Around(CharmWidth / 2, 204).AsPart(pressable: false);
            charm.Label("Label", "", TextStyle.Name with { Size = 18 }).At(6, 248, CharmWidth - 12, 30).Centered().Shrinking();
            charm.Pressable();
        }
        page.DrivenBy(new ShrineWindow { charms = charms });
    }
}
