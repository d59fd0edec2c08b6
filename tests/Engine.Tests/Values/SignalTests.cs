/*
 * Checks the order, removal and failure of a signal's listeners. Tests register code or authored
 * listeners, which find a component's method by name, and compare what they wrote to the Diary.
 */
using Engine.Scene;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class SignalTests : EngineTest
{
    private readonly Signal _signal = new();
    private readonly Diary _diary;

    public SignalTests() => _diary = Make<Diary>();

    [Fact]
    public void Authored_listeners_come_first_and_outlast_remove_all()
    {
        _signal.Add(() => _diary.Write("code"));
        // Added second but called first, and RemoveAll leaves it in place.
        _signal.AddAuthored(new AuthoredListener(_diary, nameof(Diary.Write), "authored"));
        _signal.Invoke();
        _signal.RemoveAll();
        _signal.Invoke();
        Assert.Equal(["authored", "code", "authored"], _diary.Lines);
    }

    [Fact]
    public void A_call_reaches_those_who_listened_when_it_began_even_past_a_failure()
    {
        void Last() => _diary.Write("last");
        _signal.Add(() =>
        {
            // Last is removed during the call, yet this call still has to reach it; the one
            // listener left is the one that throws.
            _signal.Remove(Last);
            throw new InvalidOperationException("torn");
        });
        _signal.Add(Last);
        _signal.Invoke();
        ExpectError("torn");
        Assert.Equal(["last"], _diary.Lines);
        Assert.Equal(1, _signal.CodeCount);
    }

    [Fact]
    public void An_authored_listener_reaches_neither_private_methods_nor_the_destroyed()
    {
        new AuthoredListener(_diary, "Forget").Invoke();
        ExpectError("no public method Forget");
        EngineObject.DestroyNow(_diary);
        new AuthoredListener(_diary, nameof(Diary.Write), "late").Invoke();
        // The destroyed Diary can still be read as an object, so its list shows that nothing was
        // written.
        Assert.Empty(_diary.Lines);
    }

    private sealed class Diary : Component
    {
        public readonly List<string> Lines = [];

        public void Write(string line) => Lines.Add(line);

        internal void Forget() => Lines.Add("forgotten");
    }
}
