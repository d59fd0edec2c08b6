/*
 * Follows an event whose argument is the share of the message that has arrived. A share below 1
 * moves the text there and, if it is the first, starts the timer that shows the owner; a share of
 * 1 or more stops the timer, hides the owner and resets the text's start.
 */
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Shows how much of a message has arrived, once that takes longer than a second.</summary>
public sealed class UIMessageRecvingPgs : Component
{
    public Text? _textRecvingProgress;

    private Tween? _currentRecvingDelayCall;
    private Tween? _pgsTween;
    private bool _msgRecvingCurrently;
    private float _recvingPgs;

    public override void Created()
    {
        EventCenter.AddListener(EventNames.MessageRecvingStateChanged, OnMessageRecvingStateChanged);
        Owner.Active = false;
    }

    public override void Destroying()
    {
        EventCenter.RemoveListener(EventNames.MessageRecvingStateChanged, OnMessageRecvingStateChanged);
        _pgsTween?.Kill();
        _currentRecvingDelayCall?.Kill();
    }

    private void OnMessageRecvingStateChanged(object? argument)
    {
        if (argument is not float share)
            return;

        _pgsTween?.Kill();
        if (share < 1)
            Advance(share);
        else
            Hide();
        // Set last, because Advance has to see the state before this share: only a message's first
        // share may start the timer.
        _msgRecvingCurrently = share < 1;
    }

    private void Advance(float share)
    {
        if (!_msgRecvingCurrently && !Owner.Active)
            _currentRecvingDelayCall = Tween.After(1, () => Owner.Active = true, realTime: true);
        // Starts from the share shown last: 0.2 followed by 0.5 counts from 20.0% to 50.0%.
        _pgsTween = Tween.Value(() => _recvingPgs, ShowShare, share, 0.1f);
    }

    private void Hide()
    {
        _currentRecvingDelayCall?.Kill();
        Owner.Active = false;
        _recvingPgs = 0;
    }

    private void ShowShare(float share)
    {
        _recvingPgs = share;
        ObjectUtils.SetTextSafe(_textRecvingProgress, FormattableString.Invariant($"{share * 100:F1}%"));
    }
}
