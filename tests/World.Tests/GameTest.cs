using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using Protocol;
using Velquin.Server;
using Velquin.Testing;

namespace World.Tests;

/// <summary>
/// Base of tests that play the whole game in this process, from its start scene, against a local world that they can disturb.
/// Nothing is drawn, so a start takes a fraction of a second; pictures come from the <see cref="GameProgram"/>.
/// </summary>
public abstract class GameTest : EngineTest
{
    protected const double Frame = 0.05;

    private const int MostFrames = 600;

    protected GameTest() => World = OpenWorld();

    protected LocalWorld World { get; set; }

    /// <summary>By which the server's delays and time-outs run.</summary>
    protected virtual TimeProvider ServerClock => TimeProvider.System;

    protected static ulong Uid => Global.userData.Uid;

    /// <summary>Everything that can be read on the screen, a text a line.</summary>
    protected static string Words => string.Join('\n', SceneObject.FindAll<Text>().Select(text => text.Content));

    public override void Dispose()
    {
        // Lets files that are being written arrive before their folder goes.
        Step(5, Frame);
        GameLoop.Reset(Time);
        World.Dispose();
        base.Dispose();
    }

    /// <summary>A world on this test's folder, as its program makes one at every start.</summary>
    protected LocalWorld OpenWorld() => new(LocalWorld.PackedFolder, new ServerOptions
    {
        Protocol = SettingsFile.Section<ProtocolSettings>("protocol"),
        DataFolder = Path.Combine(TempFolder, "World"),
        TableFolder = LocalWorld.PackedTables,
        Clock = ServerClock,
        SdkTokens = SettingsFile.Section<Dictionary<string, string>>("simulatedSdkTokens"),
    });

    /// <summary>Starts the game, ending a running one first. Its data folder stays from one start to the next.</summary>
    protected void Launch(Action? prepare = null)
    {
        GameLoop.Reset(Time);
        App.PersistentPath = Path.Combine(TempFolder, "Data");
        App.SystemLanguage = SystemLanguage.English;
        Engine.Assets.AssetStore.RegisterTypes(typeof(GameMain).Assembly);
        UpdateSettings.Current.VersionHost = World.Files.Address;
        prepare?.Invoke();
        SceneLoader.Load(Scenes.GameMain);
    }

    /// <summary>
    /// Decides from now on what goes wrong with each request; on a worker thread. Frames wait for every answer that comes and for
    /// none that does not, so a time-out takes no real time and never hits a server that is merely slow.
    /// </summary>
    protected void Disturb(Func<IMessage, RequestFault> faultOf)
    {
        RequestRouter requests = World.Server.Requests;
        requests.Faults = faultOf;
        requests.Received -= ExcuseWithheldAnswer;
        requests.Received += ExcuseWithheldAnswer;

        static void ExcuseWithheldAnswer(RequestContext context)
        {
            if (context.Fault is RequestFault.Dropped or RequestFault.Unanswered or RequestFault.Late)
                AwaitedAnswers.Excuse(context.Sequence);
        }
    }

    /// <summary>A package that a test may damage.</summary>
    protected string CopyPackage()
    {
        string package = Path.Combine(TempFolder, "Package");
        foreach (string file in Directory.GetFiles(App.PackagePath, "*", SearchOption.AllDirectories))
            AtomicFile.Write(Path.Combine(package, Path.GetRelativePath(App.PackagePath, file)), File.ReadAllBytes(file));
        return package;
    }

    protected void ReachLoginPage()
    {
        Launch();
        Click("Download");
        AwaitWindow(WinID.UILoginMainPage);
    }

    protected void ReachLobby()
    {
        ReachLoginPage();
        Enter();
    }

    protected void Enter()
    {
        Click("Enter");
        AwaitWindow(WinID.UILobbyMain);
        Await(() => GameLoadingControll.Instance.lastLoadingState == GameLoadingControll.LoadingState.None);
    }

    /// <summary>Waits until a control of that name can be reached with the pointer, and clicks it.</summary>
    protected void Click(string name)
    {
        Vector2? point = null;
        Await(() => (point = Reachable(name)) != null, $"nothing named {name} can be clicked");
        ClickAt(point!.Value);
    }

    /// <summary>A click that lets no frame pass.</summary>
    protected static void Press(Vector2 point)
    {
        InputFeed.MouseDown(point);
        InputFeed.MouseUp(point);
    }

    protected static void ClickAt(Vector2 point)
    {
        Press(point);
        Step(2, Frame);
    }

    protected static void ClickOnGlyph(Text text, int index) => ClickAt(PointOfGlyph(text, index));

    protected static Vector2 PointOfGlyph(Text text, int index)
    {
        var corners = text.DrawGenerator.Vertices[(4 * index)..];
        var middle = (corners[0].Position + corners[2].Position) / 2 / text.PixelsPerUnit;
        return Global.uiCamera!.WorldToScreen(text.Transform.PointToWorld(middle)).To2D();
    }

    protected static Vector2? Reachable(string name) => SceneObject.FindAll<Selectable>().Where(control => control.Name == name)
        .Select(control => (Control: control, Point: MiddleOf(control.RectTransform)))
        .Where(found => new Rect(0, 0, Screen.Width, Screen.Height).Contains(found.Point))
        .Where(found => found.Control.IsUsable && UiHits.Top(found.Point)?.Transform.IsBelow(found.Control.Transform) == true)
        .Select(found => (Vector2?)found.Point).FirstOrDefault();

    protected static bool IsOpen(string id) => UIManagerNew.Instance.GetWinInstance(id) is { IsOpened: true };

    protected void AwaitWindow(string id) => Await(() => IsOpen(id), $"{id} has not opened");

    protected void AwaitWords(string text) => Await(() => Words.Contains(text), $"\"{text}\" is not shown");

    /// <summary>Steps frames; each takes a moment of real time, in which a push or a broken link can arrive.</summary>
    protected void Await(Func<bool> condition, string failure = "it has not happened")
    {
        for (int frame = 0; !condition(); frame++)
        {
            if (frame == MostFrames)
                Assert.Fail($"After {MostFrames} frames {failure}. The screen says:\n{Words}\n{string.Join('\n', Logged.TakeLast(12))}");
            Step(1, Frame);
            Thread.Sleep(frame / 100);
        }
    }

    private static Vector2 MiddleOf(RectTransform area)
    {
        Vector3 point = area.PointToWorld(new Vector3(area.Rect.Center, 0));
        point = area.GetAbove<Canvas>()?.PointerCamera?.WorldToScreen(point) ?? point;
        return new Vector2(point.X, point.Y);
    }
}
