namespace glib;

/// <summary>Makes ids of 16 bits application id, 32 bits current second and a 16-bit counter.</summary>
public static class IDGenerater
{
    private static long appId;
    private static ushort value;

    public static long AppId
    {
        set => appId = value;
    }

    /// <summary>An id repeats only after 65,536 draws within one second.</summary>
    public static long GenerateId() => (appId << 48) + (TimeHelper.ClientNowSeconds() << 16) + ++value;
}
