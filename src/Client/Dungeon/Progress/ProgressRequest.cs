using Engine.Tweening;
using glib;
using Pbdef;
using Protocol;

/// <summary>Sends one request of progress until it is settled, with pauses that grow while the server refuses it or stays silent.</summary>
/// <param name="settles">Gets each answer, or null for silence, and says whether that was the last try.</param>
internal sealed class ProgressRequest(UserDungeonClientExtraDataChangeReq request, Func<UserDungeonClientExtraDataChangeRsp?, bool> settles)
{
    private const float FirstPause = 1;
    private const float LongestPause = 30;

    /// <summary>Longer than the network's own time-out, which does not come when the link is replaced.</summary>
    private const float Patience = 20;

    private float _pause = FirstPause;
    private Tween? _timer;
    private int _attempt;

    /// <summary>Each try waits until this answers true.</summary>
    public Func<bool> MaySend { get; init; } = () => true;

    public static bool IsAccepted(UserDungeonClientExtraDataChangeRsp? answer) =>
        answer is { Ret: 0 or (int)ErrorCode.EUserdungeonClientVersionTooLow };

    public void Send()
    {
        Cancel();
        if (!MaySend())
        {
            _timer = Tween.After(FirstPause, Send, realTime: true);
            return;
        }

        int attempt = _attempt;
        _timer = Tween.After(Patience, () => OnAnswer(attempt, null), realTime: true);
        G.S.CommunicationSystem.SendMessage(request, answer => OnAnswer(attempt, answer));
    }

    /// <summary>Ends the tries; an answer that is on its way is ignored.</summary>
    public void Cancel()
    {
        _attempt++;
        _timer?.Kill();
    }

    private void OnAnswer(int attempt, IMessage? answer)
    {
        if (attempt != _attempt)
            return;
        Cancel();
        if (settles(answer as UserDungeonClientExtraDataChangeRsp))
            return;

        _timer = Tween.After(_pause, Send, realTime: true);
        _pause = Math.Min(2 * _pause, LongestPause);
    }
}
