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
        requests.Handle<OnlineReq>((call, _) => new OnlineRsp { ServerTime = (ulong)call.Now.ToUnixTimeMilliseconds() }, Access.Anyone);
        requests.Handle<CheckUpdateReq>((_, _) => VersionAnswer, Access.Anyone);
        requests.Handle<GetUpdateUrlReq>((call, _) => call.Succeed(), Access.Anyone);
        requests.Handle<QueryServerListReq>((call, _) => call.Succeed(), Access.Anyone);
        requests.Handle<LoginReq>(LogIn, Access.Anyone);

        // A relogin brings no proof of who asks, so only a link that has its player already is told to go on. Others log in again.
        requests.Handle<ReLoginReq>((call, _) => call.Succeed());

        // This world has no accounts with a password or a phone number.
        requests.Handle<RegisterReq>((call, _) => call.Refuse(ErrorCode.EServiceUnavailable), Access.Anyone);
        requests.Handle<QuicklyLoginReq>((call, _) => call.Refuse(ErrorCode.EServiceUnavailable), Access.Anyone);
        requests.Handle<SendValidationCodeReq>((call, _) => call.Refuse(ErrorCode.EServiceUnavailable), Access.Anyone);
    }

    /// <summary>The answer to the version check. With <c>ServerMaintain</c> set, logins are refused as well.</summary>
    public CheckUpdateRsp VersionAnswer { get; set; } = new();

    private IMessage? LogIn(Call call, LoginReq request)
    {
        if (VersionAnswer.ServerMaintain != 0)
            return call.Refuse(ErrorCode.EServerStateNotNoamal);
        if (request.LoginPlatformData is not { } form || AccountOf(form) is not { } account)
            return call.Refuse(ErrorCode.EAccountVerifyFailed);

        void Fill(Player fresh) => StartingData.Fill(fresh.Data, fresh.Uid, call.Now, _server.Tables, form.Name);
        if (_server.Players.Open(account, Fill) is not { } player)
            return call.Refuse(ErrorCode.EGetUserinfoNil);

        // Of the form only the platform is kept: the rest are the client's secrets.
        UserData data = player.Data;
        data.LoginPlatformData = new LoginPlatformData { LoginPlatform = form.LoginPlatform };
        data.IsNewUsr = data.BaseInfo!.LastLoginTime == 0;
        data.BaseInfo.LastLoginTime = (ulong)call.Now.ToUnixTimeSeconds();
        RedPoints.Reckon(data, _server.Tables);
        player.Save();

        player.Enter(call.Link);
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
