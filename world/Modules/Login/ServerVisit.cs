using System.Collections;
using Engine.Platform;
using Engine.Routines;
using Engine.Time;
using Protocol;

/// <summary>One visit to a game server: connect, ask whether this client may enter, and log in. No step waits for ever.</summary>
internal sealed class ServerVisit(SERVER_CONF server)
{
    private const float PatienceSeconds = 5;

    private static GNetworkManager Link => G.S.CommunicationSystem;

    /// <summary>Whether the server has answered the version check, whose result the <see cref="GameUpdateChecker"/> holds.</summary>
    public bool IsReached { get; private set; }

    /// <summary>Null until the server has answered the login.</summary>
    public LoginRsp? Answer { get; private set; }

    // A row without an address means the server that the version server has named.
    private string Address => server.Ip == "" ? GameSettings.Instance.GetInUseTcpServerHost() : $"{server.Ip}:{server.Port}";

    /// <summary>Connects, and lets the server judge this client's version.</summary>
    public IEnumerator CheckVersion()
    {
        Link.InitHostServer(Address);
        RoutineHandle? connecting = RoutineProxy.Start(Link.Initialize());
        yield return Until(() => connecting is not { IsDone: false });
        if (!Link.NetworkConnected())
            yield break;

        GameUpdateChecker.Instance.CheckUpdate(() => IsReached = true);
        yield return Until(() => IsReached || !Link.NetworkConnected());
    }

    public IEnumerator LogIn(LoginReq request)
    {
        bool isAnswered = false;
        Link.SendMessage(request, answer => (Answer, isAnswered) = (answer as LoginRsp, true));
        while (!isAnswered && Link.NetworkConnected())
            yield return null;
        if (Answer is not { Ret: 0 })
            yield break;

        // Count-downs need the server's time now, and the first heartbeat brings it only after 18 seconds.
        G.S.TimeService.UpdateServerMilli(Answer.ServerTimeStamp * 1000);

        // After a broken link the network manager logs in again with this request.
        G.GlobalDataSystem.Set(GNetworkManager.LastLoginKey, request);
        Link.AddMsgListener((uint)CmdId.CLogin, OnLoggedInAgain);
        Link.AddMsgListener((uint)CmdId.CReLogin, OnReloginAnswered);

        // The sound volume is each player's own: one who is new on this device keeps what was set on the login page.
        float pageVolume = UserPrefs.GetFloat(PrefsKeys.SoundValue, Settings.defaultSound);

        // The player's own preferences and the reports to the SDK name the server.
        G.S.DataSystem.Set(UserDataKey.serverId, server.Id);
        EventCenter.Invoke(EventNames.LoginSuccess, Answer);
        if (!UserPrefs.HasKey(PrefsKeys.SoundValue))
            Settings.sound = pageVolume;
        Preferences.Set(PrefsKeys.UID, $"{Global.userData.Uid}");
        NewDays.init();
    }

    public static void Leave()
    {
        G.GlobalDataSystem.Set(GNetworkManager.LastLoginKey, null);
        Link.Dispose();
    }

    private static void OnLoggedInAgain(IMessage? message)
    {
        if (message is LoginRsp { Ret: 0 })
            EventCenter.Invoke(EventNames.LoginSuccess, message);
        else if (message is LoginRsp refusal)
            EndSession(refusal.Ret);
    }

    /// <summary>The network manager gives up at any other refusal, which would leave a game in which no request works.</summary>
    private static void OnReloginAnswered(IMessage? message)
    {
        if (message is ReLoginRsp { Ret: 0 })
            ReconnectWindow.Show(false);
        else if (message is ReLoginRsp { Ret: not (int)ErrorCode.EDoesNotLogin } refusal)
            EndSession(refusal.Ret);
    }

    private static void EndSession(int code) => UICommonPlugin.EndSession("Login.Refused", ErrorCodeHelper.GetErrorMessage(code, false));

    private static IEnumerator Until(Func<bool> done)
    {
        float deadline = GameClock.RealNow + PatienceSeconds;
        while (!done() && GameClock.RealNow < deadline)
            yield return null;
    }
}
