using Protocol;

/// <summary>Requests whose failure needs no more than a tip. A refusal is part of the game, so it is not logged as an error.</summary>
public static class ServerRequests
{
    /// <summary>The pushes that the request causes have been applied when the callback runs.</summary>
    /// <param name="onSilence">Takes the place of the failure when no answer came: the server may have done what was asked.</param>
    public static void Ask<TAnswer>(IMessage request, Action<TAnswer>? onSuccess = null, Action? onFailure = null, Action? onSilence = null)
        where TAnswer : IMessage =>
        G.S.CommunicationSystem.SendMessage(request, Answered(onSuccess, onFailure, onSilence));

    /// <summary>The same on the link to the cross-server chat.</summary>
    public static void AskChat<TAnswer>(IMessage request, Action<TAnswer> onSuccess, Action? onFailure = null) where TAnswer : IMessage =>
        G.S.CommunicationSystem.SendCrossChatMessage(request, Answered(onSuccess, onFailure, onSilence: null));

    private static Action<IMessage?> Answered<TAnswer>(Action<TAnswer>? onSuccess, Action? onFailure, Action? onSilence) => message =>
    {
        // A logout ends the requests that were under way, which is no failure to tell of.
        if (G.S.DataSystem.Get(UserDataKey.uid) == null && message == null)
            return;

        if (message == null && onSilence != null)
        {
            onSilence();
            return;
        }

        int code = message is TAnswer
            ? Convert.ToInt32(MessageType.Of(typeof(TAnswer)).FindMember("Ret")?.GetValue(message))
            : (int)ErrorCode.ESystemError;
        if (code == 0)
        {
            onSuccess?.Invoke((TAnswer)message!);
            return;
        }

        GlobalScrollingTips.Instance.ShowTips(ErrorCodeHelper.GetErrorMessage(code, useDefaultWhenNotFound: true));
        onFailure?.Invoke();
    };
}
