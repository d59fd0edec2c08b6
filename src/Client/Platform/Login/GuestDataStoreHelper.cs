/*
 * Keeps a login platform's number and the user's nick in the preferences. Saving takes them from
 * LoginPlatformManager and Global.userData, so both must be up to date by then. Reading gives 0 or
 * an empty text where nothing is stored.
 */
using Engine.Platform;
using Pbdef;

/// <summary>Remembers the last login through an outside account service, so that the login page can offer it again. No secrets.</summary>
public static class GuestDataStoreHelper
{
    public const string PlatformKey = "GuestDataStore.Platform";
    public const string UserNickKey = "GuestDataStore.UserNick";

    /// <summary>Only scripts write it.</summary>
    public const string UserStarKey = "GuestDataStore.UserStar";

    public static void CheckAndSaveCurrentUserDataToLocal()
    {
        LoginPlatform type = LoginPlatformManager.Instance.CurrentLoginPlatform?.LoginPlatformType ?? LoginPlatform.None;
        Debug.Log("CheckAndSaveCurrentUserDataToLocal:" + type);
        // Compared by number: Guest and lower values leave the earlier record untouched.
        if (type <= LoginPlatform.Guest)
            return;

        Preferences.Set(PlatformKey, (int)type);
        Preferences.Set(UserNickKey, Global.userData.Nick_name);
    }

    public static void ClearSavedUserData()
    {
        Preferences.Delete(PlatformKey);
        Preferences.Delete(UserNickKey);
        Preferences.Delete(UserStarKey);
    }

    /// <summary>
    /// The stored number is cast without a check, so one that has no name in the enum is returned
    /// as it is.
    /// </summary>
    public static LoginPlatform GetSavedPlatform() => (LoginPlatform)Preferences.Get(PlatformKey, 0);

    public static string GetSavedUserNick() => Preferences.Get(UserNickKey, "");

    public static int GetSavedUserStar() => Preferences.Get(UserStarKey, 0);
}
