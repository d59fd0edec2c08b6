using Engine.Scene;
using Velquin.Testing;

namespace Engine.Tests.Values;

public sealed class SignalTests : EngineTest
{
    private readonly Signal _signal = new();
    private readonly Diary _diary;

    public SignalTests() => _diary = Make<Diary>();

    [Fact]
    public void AuthoredListenersComeFirstAndOutlastRemoveAll()
    {
        _signal.Add(() => _diary.Write("code"));
        _signal.AddAuthored(new AuthoredListener(_diary, nameof(Diary.Write), "authored"));
        _signal.Invoke();
        _signal.RemoveAll();
        _signal.Invoke();
        Assert.Equal(["authored", "code", "authored"], _diary.Lines);
    }

    [Fact]
    public void ACallReachesThoseWhoListenedWhenItBeganEvenPastAFailure()
    {
        void Last() => _diary.Write("last");
        _signal.Add(() =>
        {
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
    public void AnAuthoredListenerReachesNeitherPrivateMethodsNorTheDestroyed()
    {
        new AuthoredListener(_diary, "Forget").Invoke();
        ExpectError("no public method Forget");
        EngineObject.DestroyNow(_diary);
        new AuthoredListener(_diary, nameof(Diary.Write), "late").Invoke();
        Assert.Empty(_diary.Lines);
    }

    private sealed class Diary : Component
    {
        public readonly List<string> Lines = [];

        public void Write(string line) => Lines.Add(line);

        internal void Forget() => Lines.Add("forgotten");
    }
}
