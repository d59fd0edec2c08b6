using Velquin.Content.Battle;

namespace Velquin.Content.Lobby;

/// <summary>The arena of a battle, with nothing on it but the level's name and the way back.</summary>
internal static class RehearsalPage
{
    [Template(RehearsalWindow.Id)]
    private static void Page(RectTransform page)
    {
        var arena = page.AsArenaWindow();
        var scenery = arena.ArenaScenery();
        var field = arena.FieldTemplate();
        var frame = arena.Child("Frame").Above(0).With(Arena.Curtain);
        page.DrivenBy(new RehearsalWindow
        {
            arena = arena.Owner,
            backdrop = arena.Find<RectTransform>("Backdrop").Owner,
            scenery = scenery,
            field = field,
            title = frame.TitlePlate("Title", "", 460, 44).On(Anchor.UpperCenter, 0, 32).Find<Text>("Label").Shrinking(),
            back = frame.BackButton().Around(73, 36),
            dark = page.Blackout(),
        });
    }
}
