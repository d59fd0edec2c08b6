/// <summary>Keys of the last login, and the limits of a pause. Token and password belong in the secret store.</summary>
public static class GlobalConstDefine
{
    public const string G_DATA_KEY_DEBUG_OPEN_ID = "_g_debug_open_id";
    public const string G_DATA_KEY_LAST_LOGIN_PLATFORM_TYPE = "_g_last_login_platform_type";
    public const string G_DATA_KEY_LAST_LOGIN_ACCESS_TOKEN = "_g_last_access_token";
    public const string G_DATA_KEY_LAST_LOGIN_GUEST_USERNAME = "_g_last_guest_username";
    public const string G_DATA_KEY_LAST_LOGIN_GUEST_USERPWD = "_g_last_guest_userpwd";

    /// <summary>Seconds away after which coming back logs the player out.</summary>
    public const int GAME_LOGOUT_TIME = 300;

    /// <summary>Seconds away after which coming back refreshes the game.</summary>
    public const int GAME_UPDATE_TIME = 60;
}
