using Engine.Assets;
using Engine.Platform;
using glib;
using Pbdef;

/// <summary>Asks the game server whether this client may enter, and keeps the answer. Without one, every question is answered no.</summary>
[BuiltInOnly]
public sealed class GameUpdateChecker : Singleton<GameUpdateChecker>
{
    private const string AnnounceIdKey = PrefsKeys.AnnounceReadId;
    private const string AnnounceCountKey = PrefsKeys.AnnounceReadCount;

    private const string BuiltInI18NConf = """
        [
          {
            "version": "RegEx|.*",
            "ary": [
              {
                "name": "Chinese",
                "retrieverType": "streaming_assets",
                "resourcePath": "Confs/Default.xml"
              },
              {
                "name": "English",
                "retrieverType": "streaming_assets",
                "resourcePath": "Confs/Default.xml"
              }
            ]
          }
        ]
        """;

    /// <summary>The last answer.</summary>
    public CheckUpdateRsp? _checkUpdateRsp;

    private static int VersionCode => Utils.GetVersionCode(Global.fullVersion);

    /// <param name="onCheckUpdateComplete">Not called after a time-out.</param>
    public void CheckUpdate(Action? onCheckUpdateComplete) => G.S.CommunicationSystem.SendMessage(new CheckUpdateReq(), response =>
    {
        if (response is not CheckUpdateRsp answer)
            return;

        _checkUpdateRsp = answer;
        onCheckUpdateComplete?.Invoke();
        if (answer.AnnounceData is { } announcement)
            Announce(announcement);
    });

    public bool IsCheckUpdateRspGot() => _checkUpdateRsp != null;

    public bool CanEnterGame() => _checkUpdateRsp is { ServerMaintain: 0 };

    public bool IsServerMaintain() => _checkUpdateRsp is { ServerMaintain: not 0 };

    public bool IsVersionFulfil() => VersionCode >= _checkUpdateRsp?.Compatibility;

    public bool IsVersionNewest() => VersionCode == _checkUpdateRsp?.ServerVersion;

    /// <summary>The root configuration of the languages: the server's, else the built-in one; empty without an answer.</summary>
    public string GetI18NConfStr() => _checkUpdateRsp?.I18NConfJson switch
    {
        null => "",
        "" => BuiltInI18NConf,
        var json => json,
    };

    /// <summary>Marks the announcement as the current one, not read yet.</summary>
    public void ResetAnnounceId(ulong announceId)
    {
        Preferences.Set(AnnounceIdKey, announceId.ToString());
        Preferences.Set(AnnounceCountKey, 0);
    }

    private void Announce(AnnouncePbData announcement)
    {
        if (!ulong.TryParse(Preferences.Get(AnnounceIdKey, ""), out ulong known) || known != announcement.Id)
            ResetAnnounceId(announcement.Id);
        G.S.DataSystem.Set(DataSystemKeys.AnnouncePbData, announcement);
    }
}
