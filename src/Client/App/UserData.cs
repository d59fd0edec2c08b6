using glib;

/// <summary>The logged-in player's data, which lives in the default session's store. All is zero or null before the login.</summary>
public sealed class UserData
{
    // PENDING(UserData): Parse, which attaches the store, and the pushes
    internal GDataSystem? dataSystem = null;

    public ulong Uid => Read<ulong>("uid");

    public uint ServerId => Read<uint>("serverId");

    public string? Head => Read<string>("head");

    public uint Level => Read<uint>("lv");

    public string? HeadUrl => Read<string>("picture_url");

    /// <summary>The server's time at the login, in seconds since 1970-01-01 UTC.</summary>
    public long LoginTimeStamp => (long)Read<ulong>("server_time_stamp");

    public string? Nick_name => Read<string>("name");

    public string? Current_Province => Read<string>("account_province");

    public long Money => Read<long>("golds");

    // A key that only has listeners so far holds no value either.
    private T? Read<T>(string key) => dataSystem?.Get(key) is { } value ? (T)value : default;
}
