/*
 * Offers login, account, role report and payment calls as static methods with empty bodies. They
 * return nothing and raise no event, so a caller that waits for an answer after calling one gets
 * none from here.
 */
namespace lorvansdk;

/// <summary>The maker's SDK on an iPhone. This build has none, so nothing happens.</summary>
public static class LorvanSDKiOS
{
    public static void _Login(bool tryAutoLoginWithRecentAccount)
    {
    }

    public static void _Logout()
    {
    }

    public static void _SwitchAccount()
    {
    }

    public static void _OpenUserCenter()
    {
    }

    public static void _InitEngineSupporter(string engineSceneObjectName)
    {
    }

    public static void _OpenWeb(string url)
    {
    }

    public static void _reportGameRole(
        string key, string serverID, string serverName, string gameRoleName, string gameRoleID, string gameRoleLevel, string vipLevel)
    {
    }

    public static void _reportGameRoleCreate(
        string serverID, string serverName, string gameRoleName, string gameRoleID, string gameRoleLevel, string vipLevel)
    {
    }

    public static void _reportGameRoleLevelUp(
        string serverID, string serverName, string gameRoleName, string gameRoleID, string gameRoleLevel, string vipLevel)
    {
    }

    public static void _reportGameRoleEnterServer(
        string serverID, string serverName, string gameRoleName, string gameRoleID, string gameRoleLevel, string vipLevel)
    {
    }

    /// <summary>
    /// The order differs from the report methods above: serverName comes before serverId, and
    /// vipLevel before roleLevel. As these are all strings, the compiler does not notice a swap.
    /// </summary>
    public static void _Pay(
        string goodsId, string goodsName, string goodsDesc, string quantifier, string cpOrderId, string callbackUrl, string extraParams,
        string price, string amount, string count, string serverName, string serverId, string roleName, string roleId, string vipLevel,
        string roleLevel)
    {
    }
}
