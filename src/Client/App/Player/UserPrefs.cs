using Engine.Platform;

/// <summary>Preferences that belong to the logged-in player on the current server.</summary>
public static class UserPrefs
{
    /// <summary>Has no separators, because stored preferences bear these names. Before the login both numbers are 0.</summary>
    public static string GetKey(string key) => $"{key}{Global.userData.Uid}{Global.userData.ServerId}";

    public static bool HasKey(string key) => Preferences.Has(GetKey(key));

    public static float GetFloat(string key, float defaultValue = 0) => Preferences.Get(GetKey(key), defaultValue);

    public static int GetInt(string key, int defaultValue = 0) => Preferences.Get(GetKey(key), defaultValue);

    public static string GetString(string key, string defaultValue = "") => Preferences.Get(GetKey(key), defaultValue);

    public static void SetFloat(string key, float value) => Preferences.Set(GetKey(key), value);

    public static void SetInt(string key, int value) => Preferences.Set(GetKey(key), value);

    public static void SetString(string key, string? value) => Preferences.Set(GetKey(key), value);

    public static void DeleteKey(string key) => Preferences.Delete(GetKey(key));

    public static void Save() => Preferences.Save();

    /// <summary>Deletes every preference of the device, not only the player's.</summary>
    public static void DeleteAll() => Preferences.DeleteAll();
}
