/*
 * Pins down how the event bridge orders its listeners, when changes to them take effect and what
 * it logs. The listeners A to D append their letters to _heard; Raise clears it, invokes a type
 * and returns the letters, so an expected string is an order of calls. The bus is made anew for
 * each test and is not the one of the session.
 */
using glib;

namespace Client.Tests;

public sealed class EventBusTests : ClientTest
{
    private readonly GEventBridge _bus = new();
    private string _heard = "";

    [Fact]
    public void A_new_listener_takes_the_place_emptied_last_and_counts_once()
    {
        // The second A is ignored. Removing B empties the middle place, which D then takes: ADC.
        Array.ForEach<Action<object?>>([A, B, C, A], listener => _bus.AddListener("x", listener));
        _bus.RemoveListener("x", B);
        _bus.AddListener("x", D);

        Assert.Equal("ADC", Raise("x"));
    }

    [Fact]
    public void Changes_to_the_type_being_raised_wait_for_its_end_and_others_do_not()
    {
        _bus.AddListener("x", _ =>
        {
            _bus.RemoveListener("x", A);
            _bus.AddListener("x", C);
            _bus.RemoveListener("x", C);
            _bus.AddListener("y", D);
            _bus.Invoke("y");
        });
        _bus.AddListener("x", A);
        _bus.AddListener("y", _ => _bus.AddListener("x", B));

        // In the first raise, y gets D at once and is heard, while A still runs because its
        // removal waits. By the second raise A is gone, C has been added and taken back, and B,
        // added to x from within y, has arrived.
        Assert.Equal(["DA", "DB"], [Raise("x"), Raise("x")]);
    }

    [Fact]
    public void Raising_a_type_from_its_own_listener_fails_that_listener_only()
    {
        // The nested call throws inside this listener. The bus logs that and goes on to A.
        _bus.AddListener("x", _ => _bus.Invoke("x"));
        _bus.AddListener("x", A);

        Assert.Equal("A", Raise("x"));
        Assert.StartsWith(
            "exception raise on invoke event(x)", ExpectError("cyclic invocation of an event will lead to an application anr: x").Text);
    }

    [Fact]
    public void Removing_all_ends_the_raise_and_quitting_ends_the_bus()
    {
        _bus.AddListener("x", A);
        // B is not reached in the running raise, and the second raise finds nobody.
        _bus.AddListener("x", _ => _bus.RemoveAll());
        _bus.AddListener("x", B);
        Assert.Equal(["A", ""], [Raise("x"), Raise("x")]);

        _bus.ClearOnApplicationQuit();
        _bus.AddListener("x", A);
        Assert.Equal("", Raise("x"));
    }

    [Fact]
    public void The_log_shows_plain_arguments_but_never_the_content_of_a_record()
    {
        _bus.Invoke("count", 3);
        _bus.Invoke("login", new Login("secret"));

        // A record prints its members by default, which would put the token into the log; the type
        // name is written instead.
        Assert.Equal(["GEventBridge.Invoke:count:3", $"GEventBridge.Invoke:login:{typeof(Login)}"], Logged.Select(entry => entry.Text));
    }

    [Fact]
    public void The_crash_report_holds_the_last_events()
    {
        // Finnish writes times with dots, so a colon that is not escaped in a format would come
        // out differently in the report.
        using var abroad = new Abroad("fi-FI", "UTC");
        GameCrashHelper.Instance.GameStart();
        Step(seconds: 0.25);
        for (int i = 0; i < 150; i++)
            _bus.Invoke($"e{i}");

        string time = Engine.Time.GameClock.UtcNow.ToString(@"HH\:mm\:ss\.fff");
        // Of 150 events the report keeps the last 101, e49 to e149. No frame passes while they are
        // raised, so they share one time.
        string log = string.Join('\n', Enumerable.Range(49, 101).Select(i => $"{time} invoke event:e{i}"));
        Assert.Equal(
            $"userid:0;\ngameStatus:Login\nGameCgi:\ncrashTime:{time}\nduration:0.25s\nisPause:False\nbuildNumber:1\nDebugLog:\n{log};\n",
            GameCrashHelper.OnGameCrashReport());
    }

    private string Raise(string type)
    {
        _heard = "";
        _bus.Invoke(type);
        return _heard;
    }

    private void A(object? args) => _heard += "A";

    private void B(object? args) => _heard += "B";

    private void C(object? args) => _heard += "C";

    private void D(object? args) => _heard += "D";

    private sealed record Login(string Token);
}
