/*
 * Checks how sessions are found, created and exchanged. A session has its own event bridge and
 * timer manager, and the static EventCenter reaches whichever session is the default.
 */
using glib;

namespace Client.Tests;

public sealed class SessionTests : ClientTest
{
    [Fact]
    public void An_unknown_name_gives_the_error_session() => Assert.Equal("__error_", G.SessionManager.GetSession("nobody")!.SessionName);

    [Theory]
    [InlineData("__default_", "could not create reserved session:__default_")]
    [InlineData("__error_", "could not create reserved session:__error_")]
    [InlineData("taken", "session map already has key:taken")]
    public void Reserved_and_taken_names_are_refused(string name, string error)
    {
        // Made for every row, though only the last needs it. For the reserved names, the
        // comparison at the end shows that the refused call did not replace the existing session.
        G.SessionManager.CreateNewSession("taken");
        GSession? before = G.SessionManager.GetSession(name);

        Assert.Null(G.SessionManager.CreateNewSession(name));

        ExpectError(error);
        Assert.Same(before, G.SessionManager.GetSession(name));
    }

    [Fact]
    public void Timers_and_events_follow_the_default_session()
    {
        List<string> heard = [];
        GTask old = G.S.TimerManager.WaitAsync(10);
        EventCenter.AddListener("ping", _ => heard.Add("old"));

        GSession fresh = G.SessionManager.CreateNewDefaultSession();
        fresh.EventBridge.AddListener("ping", _ => heard.Add("new"));
        GTask current = fresh.TimerManager.WaitAsync(10);
        // Raised through the static facade after the change, so only the listener of the fresh
        // session hears it. The timer of the old session likewise no longer advances.
        EventCenter.Invoke("ping");
        Step();

        Assert.Equal(["new"], heard);
        Assert.Equal((false, true), (old.IsCompleted, current.IsCompleted));

        // A frame must also pass without an exception when there is no default session.
        G.SessionManager.SetDefaultSession(null);
        Step();
    }
}
