using System.Collections.Concurrent;
using Engine;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using glib;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace World.Tests;

/// <summary>
/// A <see cref="Monkey"/> plays on an <see cref="UnrulyServer"/>. Then the server behaves, and a sane player who takes over must find
/// his way back to a game that works. VELQUIN_MONKEYS names other seeds, such as "7 100-199"; each run writes what it has reached.
/// </summary>
public sealed class MonkeyTests(ITestOutputHelper output) : DungeonTest
{
    /// <summary>A logout wipes out most of what can get stuck, so the game is looked at after each of several short rounds.</summary>
    private const int Rounds = 3;

    private const int StepsInReport = 60;
    private const string Battle = "Battle/Screen/UIBattle";

    /// <summary>In seconds: the longest absence, the longest wait between two reconnects, and some time-outs in a row.</summary>
    private const double LongestRecovery = 120;

    /// <summary>What is still on its way may yet open a window, so the lobby must stay for longer than a request lives.</summary>
    private const double SecondsOfCalm = 20;

    /// <summary>The seeds take turns at these. The last is long enough to get to the end of a floor.</summary>
    private static readonly Taste[] Tastes =
    [
        new(["Dungeon"], Frames: 900), new(["March", "Guild", "Road", "Rehearse"], Frames: 900), new([], Frames: 900),
        new(["Dungeon"], Frames: 2200),
    ];

    /// <summary>The pauses between two inputs, in seconds, of a calm and of a frantic monkey.</summary>
    private static readonly double[][] Paces = [[0, 0, 0.1, 0.1, 0.2, 0.4, 0.7, 1, 2], [0, 0, 0, 0.1, 0.1, 0.2, 0.3]];

    private static readonly string[] WaysIn = ["Download", "Enter", "Retry", "Ok"];
    private static readonly string[] WaysOut = ["Quit", "Exit", "Logout", "LogOut", "GiveUp", "Leave", "BeginAnew"];

    /// <summary>What the sane player clicks. He neither logs out nor quits, which would hide what is stuck.</summary>
    private static readonly string[] WaysOn = [.. WaysIn, "Continue", "Close", "Cancel", "Onward", "SkipRest", "Skip", "Charm1"];

    /// <summary>What the client logs as an error when it is the server that fails.</summary>
    private static readonly string[] Complaints =
    [
        "Server Close the Connection", "body length exceed buffer size", "ErrorCode:",
        "timeout while send login to chat server", "OnCrossChatNeedRelogin",
    ];

    private readonly ConcurrentQueue<string> _steps = [];
    private readonly SortedSet<string> _reached = [];
    private readonly HashSet<CellPos> _touched = [];
    private Random _random = new();
    private DungeonTile? _goal;
    private double _frameSeconds = Frame;

    // The clock's own count begins anew with every start.
    private int _frames;

    public static TheoryData<int> Seeds =>
    [
        .. from range in (Environment.GetEnvironmentVariable("VELQUIN_MONKEYS") ?? "1-2").Split(' ')
           let ends = range.Split('-').Select(int.Parse).ToArray()
           from seed in Enumerable.Range(ends[0], ends[^1] - ends[0] + 1)
           select seed,
    ];

    protected override TimeProvider ServerClock => Time;

    private static string? TopWindow => UIManager.GetCurrentShowPanel();

    private static bool IsOnFloor => TopWindow == Dungeon
        && SceneObject.FindAll<DungeonMapController>() is [{ SortingOrderScript: not null }] && Grid.TileMapInitialized;

    private static bool IsInLobby => TopWindow == WinID.UILobbyMain && Reachable("March") != null;

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Whatever_a_monkey_and_the_server_do_the_game_goes_on(int seed)
    {
        _random = new Random(seed);
        RandomSource.Shared.Seed(seed);
        try
        {
            ReachLobby();
            GiveHeadStart();
            var server = new UnrulyServer(World.Server, _random.Next(), Note);
            for (int round = 0; round < Rounds; round++)
            {
                server.Behaves = false;
                LetLoose(server, Tastes[seed % Tastes.Length]);
                server.Behaves = true;
                FindTheLobby();
                SeeThatAllWorks();
            }
            output.WriteLine($"Seed {seed} reached in {_steps.Count} steps, by frame {_frames}: {string.Join(' ', _reached)}");
        }
        catch
        {
            output.WriteLine($"VELQUIN_MONKEYS={seed} replays it. The last steps:\n{string.Join('\n', _steps.TakeLast(StepsInReport))}");
            throw;
        }
    }

    /// <summary>Or few runs would see the second floor, and none a level that is lost.</summary>
    private void GiveHeadStart()
    {
        uint level = (uint)_random.Next(1, 21);
        var dungeon = new DungeonMSgNew { CurDgId = (uint)_random.Next(1, 3) };
        World.Server.Change(Uid, data =>
        {
            data.PveLevelInfo!.CurrentLevelId = level;
            data.PveLevelInfo.CurrentChapterId = World.Server.Tables.Levels[level].ChapterId;
            data.SetMemo("dungeon", Convert.ToBase64String(dungeon.ToByteArray()));
        });
        Launch();
        Enter();
    }

    private void LetLoose(UnrulyServer server, Taste taste)
    {
        _frameSeconds = _random.Pick([1 / 30.0, 0.05, 0.1]);
        double tapShare = taste.Likes.Contains("Dungeon") ? 0.9 : 0.5;
        var monkey = new Monkey(_random, Liking, PassFrames, Note);
        double[] pauses = _random.Pick(Paces);
        for (int end = _frames + taste.Frames; _frames < end;)
        {
            if (Uid != 0 && _random.Next(50) == 0)
                server.Strike(Uid);
            if (_random.Next(300) == 0)
                Sleep(_random.Pick([5, 20, 70, 310]));

            if (IsOnFloor && _random.NextDouble() < tapShare)
                Explore(monkey);
            else if (Selectable.Selected is InputField { IsEditing: true } && _random.Next(2) == 0)
                monkey.Type();
            else
                monkey.Act();
            PassFrames((int)(_random.Pick(pauses) / _frameSeconds));
            NoteWhatIsShown();
        }

        double Liking(string name) => taste.Likes.Contains(name) || WaysIn.Contains(name) ? 20 : WaysOut.Contains(name) ? 0.1 : 1;
    }

    /// <summary>Taps on the way to one of the things, the nearer and the untouched ones first, and mostly lets the walker arrive.</summary>
    private void Explore(Monkey monkey)
    {
        DungeonTile[] things = [.. _random.Shuffled(Things.Where(thing => !thing.__removed), Appeal)];
        _goal = things.FirstOrDefault(thing => Toward(thing) != null);
        CellPos cell = _goal == null ? Walker : Toward(_goal)!.Value;
        if (cell == _goal?.Pos)
        {
            _touched.Add(cell);
            _goal = null;
        }
        monkey.Click(PointOf(cell));
        for (int patience = _random.Pick([0, 30, 30]); patience > 0 && IsOnFloor && IsBusy; patience--)
            PassFrames(2);

        double Appeal(DungeonTile thing)
        {
            int distance = 1 + Math.Abs(thing.Pos.x - Walker.x) + Math.Abs(thing.Pos.y - Walker.y);
            double novelty = !_touched.Contains(thing.Pos) ? 100 : thing.CurrentState == 0 ? 5 : 1;
            return thing == _goal ? 1000 : novelty / distance;
        }
    }

    private void Sleep(int seconds)
    {
        Note($"the machine sleeps for {seconds} s");
        GameLoop.NotifyPaused(true);
        Time.Advance(seconds);
        GameLoop.NotifyPaused(false);
    }

    private void FindTheLobby()
    {
        Note("the sane player takes over");
        _frameSeconds = 0.1;
        Screen.SetSize(Screen.DefaultWidth, Screen.DefaultHeight);
        double calmSeconds = 0;
        for (double seconds = 0; calmSeconds < SecondsOfCalm; seconds++)
        {
            Assert.True(seconds < LongestRecovery, $"No way leads from {TopWindow} to the lobby. The screen says:\n{Words}");
            PassFrames(10);
            calmSeconds = IsInLobby && G.S.CommunicationSystem.NetworkConnected() ? calmSeconds + 1 : 0;
            if (!IsInLobby)
                TakeAWayOut();
        }
    }

    private void TakeAWayOut()
    {
        if (WaysOn.Prepend("Leave").FirstOrDefault(name => Reachable(name) != null) is { } way)
        {
            Note($"click {way}");
            Press(Reachable(way)!.Value);
        }
        else if (IsOnFloor && Reachable("Back") is { } back)
        {
            // Leaving would hide a map that takes no more taps.
            if (!IsBusy)
                Press(back);
        }
        else
        {
            Note("key Escape");
            InputFeed.KeyPress(Key.Escape);
        }
    }

    private void SeeThatAllWorks()
    {
        Assert.Equal([WinID.UILobbyMain], SceneObject.FindAll<UIWin>().Where(window => window.IsOpened).Select(window => window.ID));
        Assert.Empty(BattleDataSystemUtils.freezeDicts?.Keys.ToArray() ?? []);
        Await(() => SceneObject.FindFirst<BattleRecordPlayerDamageText>() != null, "the lobby's fight does not go on");
        Chat();
        March();
        VisitTheDungeon();
    }

    private void Chat()
    {
        Note("he chats");
        Click("Chat");
        foreach (string channel in (string[])["Cross", "World"])
        {
            Click(channel);
            Say($"Back in {channel}");
        }
        Click("Close");
    }

    private void Say(string words)
    {
        InputField field = SceneObject.FindFirst<InputField>()!;
        field.Content = words;
        for (int tries = 0; !IsHeard(); tries++)
        {
            Assert.True(tries < 10, $"He is not heard. The screen says:\n{Words}");
            Click("Send");

            // The words come back as long as the chat is still connecting.
            Await(() => IsHeard() || field.Content == words, "he is not heard");
            if (!IsHeard())
                PassFrames(50);
        }

        bool IsHeard() => SceneObject.FindAll<NewEmojiText>().Any(line => line.Content.Contains(words));
    }

    private void March()
    {
        Note("he marches");
        Click("March");
        Click("Skip");
        Click("Onward");
        Await(() => IsInLobby, "the lobby is not back");
        PassFrames(10);
        Pbdef.UserData stored = World.Server.Players.Find(Uid)!.Data;
        Assert.Equal(stored.PveLevelInfo!.CurrentLevelId, G.S.DataSystem.Get(UserDataKey.campaign_Id));
        Assert.Equal(Purse.Amount(stored, ITEM_TYPE.Gold), Coins());
    }

    private void VisitTheDungeon()
    {
        Note("he enters the dungeon");
        Click("Dungeon");
        Await(() => !ClickFirstOf(WaysOn) && IsOnFloor && !IsBusy && Reachable("Back") != null, "no floor can be played");
        Await(() => !ClickFirstOf(["Leave", .. WaysOn, "Back"]) && IsInLobby, "the dungeon cannot be left");
        PassFrames(1);
    }

    private void PassFrames(int frames)
    {
        for (int frame = 0; frame < frames; frame++)
        {
            Step(1, _frameSeconds);
            _frames++;
            if (GameLoop.IsQuitting)
            {
                Note("the game is started again");
                _reached.Add("restart");
                Launch();
            }
        }

        // Another thread may log at any moment, so the log is read once.
        ForgetLog();
        Assert.DoesNotContain(Logged, entry => entry.IsError && !Array.Exists(Complaints, entry.Text.Contains));
        Array.ForEach(Complaints, complaint => TakeErrors(complaint));
    }

    private void NoteWhatIsShown()
    {
        _reached.Add(Path.GetFileName(TopWindow) ?? "none");
        _reached.Add(Language.CurrentLanguage);
        if (TopWindow == Dungeon && G.S.DataSystem.Get(DungeonMapUtil.GetCurrentMapIdKey()) is uint floor)
            _reached.Add($"floor{floor}");
        if (TopWindow != Battle)
            return;

        if (IsOpen(Dungeon))
            _reached.Add("dungeon-battle");
        if (SceneObject.FindFirst<BattleGuildBossDropManager>()?.content?.Active == true)
            _reached.Add("boss");
        _reached.UnionWith(((string[])["Victory", "Defeat"]).Where(result => SceneObject.Find(result) != null));
    }

    private void Note(string step) => _steps.Enqueue($"{_frames,5} {step}");

    /// <param name="Likes">Controls that are clicked more than others, so that a run stays long enough in one part of the game.</param>
    /// <param name="Frames">The length of a round.</param>
    private sealed record Taste(string[] Likes, int Frames);
}
