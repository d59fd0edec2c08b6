/*
 * Shows two sceneries on a full screen each, one with the wordmark in front, the other with four
 * fighters, a footer and a button.
 */
namespace Velquin.Content.Gallery;

/// <summary>The sceneries by themselves.</summary>
internal static class SceneryPages
{
    [Page(Chapter.Look, "Login scenery", "The night crossing. Boat, lanterns and clouds move without a script.", IsScreen = true)]
    private static void Login(RectTransform page)
    {
        page.LoginScenery();
        page.Wordmark().On(Anchor.MiddleCenter, 0, -183);
    }

    [Page(Chapter.Look, "Lobby scenery", "The road at Amber ferry, with room for a fight in its middle.", IsScreen = true)]
    private static void Lobby(RectTransform page)
    {
        // The path must exist inside the scenery. The fighters become children of its stage, and
        // the two with their feet higher up are added first, so that the nearer pair is drawn over
        // them.
        var stage = page.LobbyScenery().Find<RectTransform>("Scene/Stage");
        stage.Actor("Guard", Figure.Guard, 0.62f).Around(470, 496);
        stage.Actor("Giant", Figure.Giant, 0.62f, facesLeft: true).Around(1040, 506);
        stage.Actor("Lancer", Figure.Lancer, 0.66f).Around(560, 566);
        stage.Actor("Tiger", Figure.Tiger, 0.6f, facesLeft: true).Around(800, 566);
        page.Footer("Footer");
        page.Button("March", "出征", ButtonKind.Lit, 240, 92, icon: "swords").At(1078, 640).Pin(Anchor.LowerRight);
    }
}
