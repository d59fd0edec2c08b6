using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>The way into the game: version check, login, relogin and heartbeat.</summary>
public sealed class Entrance
{
    private readonly GameServer _server;

    internal Entrance(GameServer server)
    {
        _server = server;
        RequestRouter requests = server.Requests;
        requests.Handle<OnlineReq>(
            (context, _) => new OnlineRsp { ServerTime = (ulong)context.Now.ToUnixTimeMilliseconds() }, Access.Anyone);
        requests.Handle<CheckUpdateReq>((_, _) => AnswerVersionCheck(), Access.Anyone);
        requests.Handle<GetUpdateUrlReq>((context, _) => context.Succeed(), Access.Anyone);
        requests.Handle<QueryServerListReq>((context, _) => context.Succeed(), Access.Anyone);
        requests.Handle<LoginReq>(LogIn, Access.Anyone);

        // A relogin brings no proof of who asks, so only a link that has its player already is told to go on. Others log in again.
        requests.Handle<ReLoginReq>((context, _) => context.Succeed());

        // This world has no accounts with a password or a phone number.
        requests.Handle<RegisterReq>((context, _) => context.Refuse(ErrorCode.EServiceUnavailable), Access.Anyone);
        requests.Handle<QuicklyLoginReq>((context, _) => context.Refuse(ErrorCode.EServiceUnavailable), Access.Anyone);
        requests.Handle<SendValidationCodeReq>((context, _) => context.Refuse(ErrorCode.EServiceUnavailable), Access.Anyone);
    }

    /// <summary>The answer to the version check. With <c>ServerMaintain</c> set, logins are refused as well.</summary>
    public CheckUpdateRsp VersionAnswer { get; set; } = new();

    /// <summary>Describes the language packs for that answer. It is asked each time: others may be published while the world runs.</summary>
    public Func<string>? LanguagePacks { get; set; }

    private CheckUpdateRsp AnswerVersionCheck()
    {
        if (LanguagePacks != null)
            VersionAnswer.I18NConfJson = LanguagePacks();
        return VersionAnswer;
    }

    private IMessage? LogIn(RequestContext context, LoginReq request)
    {
        if (VersionAnswer.ServerMaintain != 0)
            return context.Refuse(ErrorCode.EServerStateNotNoamal);
        if (request.LoginPlatformData is not { } form || AccountOf(form) is not { } account)
            return context.Refuse(ErrorCode.EAccountVerifyFailed);

        void Fill(Player fresh) => StartingData.Fill(fresh.Data, fresh.Uid, context.Now, _server.Tables, form.Name);
        if (_server.Players.Open(account, Fill) is not { } player)
            return context.Refuse(ErrorCode.EGetUserinfoNil);

        // Of the form only the platform is kept: the rest are the client's secrets.
        UserData data = player.Data;
        data.LoginPlatformData = new LoginPlatformData { LoginPlatform = form.LoginPlatform };
        data.IsNewUsr = data.BaseInfo!.LastLoginTime == 0;
        data.BaseInfo.LastLoginTime = (ulong)context.Now.ToUnixTimeSeconds();
        RedPoints.Recalculate(data, _server.Tables);
        player.Save();

        player.Enter(context.Link);
        return new LoginRsp { UserData = data, ServerTimeStamp = data.BaseInfo.LastLoginTime };
    }

    /// <summary>Null for a wrong token, and for the platforms whose tokens only an outside service could check.</summary>
    private string? AccountOf(LoginPlatformData form) => form.LoginPlatform switch
    {
        LoginPlatform.Guest => "guest:" + (form.GuestId != "" ? form.GuestId : form.DeviceUuid),
        LoginPlatform.Debug => "debug:" + form.OpenId,
        LoginPlatform.CorvaneSdk when _server.Options.SdkTokens.GetValueOrDefault(form.OpenId) == form.AccessToken => "sdk:" + form.OpenId,
        _ => null,
    };
}
