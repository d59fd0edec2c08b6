/*
 * Builds the scene of the debug panel: an overlay canvas with an opening button, a window, a grid
 * of command buttons and a field for typed commands. Clicks are bound to Tester by method name, so
 * a new command needs a method there and a row in Commands.
 */
namespace Velquin.Content;

/// <summary>The panel of debug commands. It is built in, as no bundle may carry a developers' tool.</summary>
internal static class TesterScreen
{
    private const int Order = 20000;

    private static readonly (string Text, string Handler)[] Commands =
    [
        ("Log", nameof(Tester.OnLog)), ("Frame rate", nameof(Tester.OnFps)), ("Store review", nameof(Tester.OnSimulateAppStoreVerify)),
        ("Test servers", nameof(Tester.OnTestEnv)), ("QC servers", nameof(Tester.OnQcEnv)), ("Standard servers", nameof(Tester.OnStdEnv)),
        ("Preview servers", nameof(Tester.OnPreEnv)), ("Live servers", nameof(Tester.OnReleaseEnv)),
        ("Clear preferences", nameof(Tester.OnCleanPrefs)),
    ];

    [Scene(nameof(Tester))]
    private static IEnumerable<SceneObject> Panel()
    {
        var tester = Canvases.Overlay(nameof(Tester), Order).Add<Tester>();
        tester.button = Does(tester.Button("Open", "Debug", width: 120).On(Anchor.MiddleLeft, 70), nameof(Tester.OnOpen)).Owner;

        var panel = tester.Window("Debug commands", 700, 440).With(window => window.Name = "Panel");
        tester.panel = panel.Owner;
        Does(panel.Find<Button>("Close"), nameof(Tester.OnClose));
        var layout = panel.Child("Layout").Fill(44, 64, 44, 30);
        layout.Label("Platform", "", TextStyle.Muted).At(0, 0, 612, 30);
        // Three buttons to a row: index 4, the QC servers, lands at 98 + 208 = 306 and 72 + 64 =
        // 136. Nine commands fill three rows; a tenth would come down at 264 and run into the
        // field at 280.
        foreach ((int index, (string text, string handler)) in Commands.Index())
            Does(layout.Button(handler, text, width: 196, height: 52).Around(98 + index % 3 * 208, 72 + index / 3 * 64), handler);

        tester.inputField = layout.Field("Command", "!@NEWDAY", 612).Around(306, 280);
        tester.inputField.Submitted.AddAuthored(new(tester, nameof(Tester.OnEndEdit)));
        return [tester.Owner];

        // Gives the button back after binding it, so that a caller can go on to take its Owner.
        Button Does(Button button, string handler) => button.With(_ => button.Clicked.AddAuthored(new(tester, handler)));
    }
}
