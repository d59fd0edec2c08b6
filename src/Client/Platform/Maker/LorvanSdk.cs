/*
 * Sends account, payment and role report requests to the Android host app by method name; on other
 * platforms a request ends as a warning in the log. The requests return nothing, and the answers
 * come later to the handler object that Initialize creates and names to the SDK. Initialize
 * therefore belongs before any call whose answer matters. The role reports all pass through
 * reportGameRole, and dumpUserInfoAndDo fills one from the data of the current player.
 */
using System.Globalization;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using glib;

namespace lorvansdk;

/// <summary>Calls the maker's account and payment SDK in the host app. <see cref="LorvanSdkMsgHandler"/> takes its answers.</summary>
public static class LorvanSdk
{
    /// <summary>
    /// The handler object is created under this name and the SDK is told the same one, so both uses
    /// must stay in step.
    /// </summary>
    public const string SCENEOBJECT_NAME = "_LorvanSdkMsgHandler";

    private static LorvanSdkMsgHandler? _sMsgHandler;

    /// <summary>Starts the SDK. The consent gate does so again after each logout, and the handler then stays the same.</summary>
    public static void Initialize()
    {
        // Runs on each call, also when the handler exists already.
        InitSdk();
        // A later call finds the handler here and makes no second one, which would share its name.
        if (_sMsgHandler == null)
            _sMsgHandler = SceneObject.CreateKept<LorvanSdkMsgHandler>(SCENEOBJECT_NAME);
        // Sent again each time, because InitSDK has run again too.
        Call("SetEngineSceneObjectName", SCENEOBJECT_NAME);
    }

    public static void InitSdk()
    {
        Call("InitSDK");
        SaveOaidValue();
    }

    public static void Login(bool autoLoginWithLastAccount) => Call("Login", autoLoginWithLastAccount);

    public static void Logout() => Call("Logout");

    public static void OpenUserCenter() => Call("OpenUserCenter");

    public static void SwitchAccount() => Call("SwitchAccount");

    /// <summary>Prices and amounts are decimal texts such as "0.01".</summary>
    public static void Pay(
        string goodsId, string goodsName, string goodsDesc, string quantifier, string cpOrderId, string callbackUrl, string extraParams,
        string price, string amount, string count, string serverName, string serverId, string roleName, string roleId, string vipLevel,
        string roleLevel) => Call(
        "Pay", goodsId, goodsName, goodsDesc, quantifier, cpOrderId, callbackUrl, extraParams,
        price, amount, count, serverName, serverId, roleName, roleId, vipLevel, roleLevel);

    /// <summary>A developer's payment of one cent.</summary>
    public static void TestPay() => Pay(
        "test", "Test goods", "", "1", GameClock.LocalNow.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture), "", "",
        "0.01", "0.01", "1", "Test server", "1", "Tester", "1", "1", "1");

    /// <summary>
    /// The text is the name of the SDK's own method, so it must not change when this C# method is
    /// renamed. The next two work alike.
    /// </summary>
    public static void reportGameRoleCreate(
        string serverID, string serverName, string gameRoleName, string gameRoleID, string gameRoleLevel, string vipLevel) =>
        reportGameRole("reportGameRoleCreate", serverID, serverName, gameRoleName, gameRoleID, gameRoleLevel, vipLevel);

    public static void reportGameRoleLevelUp(
        string serverID, string serverName, string gameRoleName, string gameRoleID, string gameRoleLevel, string vipLevel) =>
        reportGameRole("reportGameRoleLevelUp", serverID, serverName, gameRoleName, gameRoleID, gameRoleLevel, vipLevel);

    public static void reportGameRoleEnterServer(
        string serverID, string serverName, string gameRoleName, string gameRoleID, string gameRoleLevel, string vipLevel) =>
        reportGameRole("reportGameRoleEnterServer", serverID, serverName, gameRoleName, gameRoleID, gameRoleLevel, vipLevel);

    /// <summary>
    /// The name goes to the host unchecked. The order is server, role name, role id, level, VIP
    /// level, all as text.
    /// </summary>
    public static void reportGameRole(
        string methodName, string serverID, string serverName, string gameRoleName, string gameRoleID, string gameRoleLevel,
        string vipLevel) => Call(methodName, serverID, serverName, gameRoleName, gameRoleID, gameRoleLevel, vipLevel);

    /// <summary>Reports the role of the player who is logged in, through the report method of that name.</summary>
    public static void dumpUserInfoAndDo(string methodName)
    {
        GDataSystem player = G.S.DataSystem;
        // The pattern wants a boxed uint exactly: null fails, and so would an int of the same
        // value.
        if (player.Get(UserDataKey.serverId) is not uint serverId)
        {
            Debug.LogError($"{methodName}: nobody is logged in.");
            return;
        }

        // A server missing from the table does not stop the report. With server 12 unknown and no
        // VIP data, it sends "12", an empty server name and VIP level "0".
        var server = G.ConfDataSystem.GetConfItemFromUintDic("SERVER_CONF", serverId) as Pbdef.SERVER_CONF;
        uint vipLevel = (player.Get(UserDataKey.vipInfo) as Pbdef.UserVipData)?.VipLevel ?? 0;
        // A value that is null becomes an empty text in the interpolation, so the SDK gets no null
        // from here.
        reportGameRole(
            methodName, $"{serverId}", server?.Name ?? "", $"{player.Get(UserDataKey.name)}", $"{player.Get(UserDataKey.uid)}",
            $"{player.Get(UserDataKey.lv)}", $"{vipLevel}");
    }

    /// <summary>
    /// Stores the host's device identifier under "android_oaid", in the Corvane environment on
    /// Android only. InitSdk calls it after InitSDK, hence again at each new start.
    /// </summary>
    private static void SaveOaidValue()
    {
        if (Utils.IsAndroid() && GameSettings.Instance.IsCorvaneEnv)
            Preferences.Set("android_oaid", NativeInterface.GetOaid());
    }

    /// <summary>
    /// The arguments keep their order and types on the way to the host: Login hands over a bool,
    /// the payment and report calls strings.
    /// </summary>
    private static void Call(string method, params object?[] arguments)
    {
        if (Utils.IsAndroid())
            HostActivity.Tell(method, arguments);
        else
            Debug.LogWarning($"{method}: the account SDK exists only in the Android host app.");
    }
}
