/*
 * Runs the game from the command line and turns the outcome into an exit code. Main parses the
 * options and hands them to Run, which reads any input recording, configures the engine's global
 * state, opens window and sound, and then blocks in the game loop. BeginFrame is joined to the
 * loop's window phase, where it feeds recorded input, requests pictures and ends runs of a given
 * length. Failures travel up as exceptions, and Main alone turns them into messages.
 */
using System.Runtime.InteropServices;
using System.Text.Json;
using Engine;
using Engine.Audio;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Time;

namespace Velquin.Play;

/// <summary>The program behind ./play: opens window and sound, starts what is to be shown, and runs frames until the end.</summary>
internal static class Program
{
    private const string Title = "Velquin";

    private const int Success = 0;
    private const int Failure = 1;
    private const int WrongUsage = 2;

    private static int Main(string[] arguments)
    {
        // Declared outside the try so that the last handler can tell whether parsing finished:
        // while it is still null, no message box is shown.
        Options? options = null;
        try
        {
            options = Options.Parse(arguments);
            if (!options.WantsHelp)
                return Run(options);

            Console.WriteLine(Options.Help);
            return Success;
        }
        catch (UsageException e)
        {
            Console.Error.WriteLine($"{e.Message} ./play --help lists the options.");
            return WrongUsage;
        }
        catch (Exception e) when (e is PlatformException or IOException or UnauthorizedAccessException)
        {
            string reason = $"{Title} cannot run. {e.Message}";
            Console.Error.WriteLine(reason);

            // Who starts the game from the desktop sees no console. A run with a given end belongs to a script, which could not answer.
            if (options is { Offscreen: false, Frames: null })
                App.ShowMessage(Title, reason);
            return Failure;
        }
    }

    private static int Run(Options options)
    {
        // Read before anything opens, so an unreadable recording ends the run without a window
        // flashing up.
        InputRecording? recording = options.InputFile is { } file ? InputRecording.Read(file) : null;
        Configure(options);
        using var game = new Game(options);

        // A size on the command line beats the project's, which beats the screen default. Only
        // without one on the command line does the window scale with the desktop.
        Int2 usualSize = ProjectSettings.Load().WindowSize ?? new Int2(Screen.DefaultWidth, Screen.DefaultHeight);
        (int width, int height) = options.Size ?? (usualSize.X, usualSize.Y);
        using Window window = Window.Open(Title, width, height, options.Offscreen, scaleWithDesktop: options.Size is null);
        using SoundDevice? sound = options.Offscreen ? null : SoundDevice.Open();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitCleanly);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitCleanly);
        InputFeed.ListenTo(window);
        GameLoop.Join(FramePhase.Window, () => BeginFrame(options, recording));

        game.Start();
        GameLoop.Run();

        GameConsole.Info($"Ended after {GameClock.Frame} frames, at {GameClock.UtcNow:O}.");
        // Errors logged during a run of given length make it fail, so a script can rely on the
        // exit code. An open-ended run returns 0 here regardless.
        return options.Frames != null && GameConsole.ErrorCount > 0 ? Failure : Success;
    }

    private static void Configure(Options options)
    {
        GameConsole.EchoFrom = options.LogLevel;
        if (options.Step != null)
            GameLoop.Reset(new ManualTimeSource());
        GameLoop.FrameLength = options.Step;
        Picture.PaintsOnDemand = options is { Offscreen: true, Step: not null };
        MainThread.Claim();
        if (options.Seed is { } seed)
            RandomSource.Shared.Seed(seed);

        // The second argument is the fallback: App keeps its present value where the settings name
        // none.
        App.Identifier = SettingsFile.Value("identifier", App.Identifier);
        App.Version = SettingsFile.Value("version", App.Version);
        App.Kind = SettingsFile.Value("platform", App.Kind);
        // Needs App.Kind from the settings, so it must stay below that assignment.
        if (App.Kind == PlatformKind.Android)
            App.Host = OpenSimulatedHost(Path.Combine(App.DataPath, "host.json"));
        App.IsDevelopmentBuild = SettingsFile.Value("developmentBuild", false);
        App.PausesWhenMinimized = SettingsFile.Value("pauseWhenMinimized", false);
        if (options.DataFolder != null)
            App.PersistentPath = options.DataFolder;
    }

    private static SimulatedHost OpenSimulatedHost(string file)
    {
        try
        {
            return new SimulatedHost(File.ReadAllText(file));
        }
        catch (JsonException slip)
        {
            // Main does not catch JsonException. Wrapped as an IOException, a malformed file is
            // reported with its path and ends in exit code 1.
            throw new IOException($"{file}: {slip.Message}", slip);
        }
    }

    private static void BeginFrame(Options options, InputRecording? recording)
    {
        recording?.Feed(GameClock.Frame);
        foreach ((int frame, string file) in options.Pictures)
        {
            if (frame == GameClock.Frame)
                Screen.SaveNextFrame(file);
        }

        // Without a frame count this compares with null, which is false for each frame, and the
        // run goes on until something else quits.
        if (GameClock.Frame == options.Frames)
            App.Quit();
    }

    // A second signal ends a program that hangs.
    private static void QuitCleanly(PosixSignalContext signal)
    {
        // Cancel holds back the signal's default action, which is to end the process. It is set
        // before Quit is called, so that the first signal still finds the loop running and is held
        // back.
        signal.Cancel = !GameLoop.IsQuitting;
        App.Quit();
    }
}
