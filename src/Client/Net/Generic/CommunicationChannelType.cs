namespace glib;

/// <summary>The kinds of channel that the <see cref="CommunicationChannelFactory"/> makes.</summary>
public static class CommunicationChannelType
{
    public const string Tcp = "Tcp";
    public const string Udp = "Udp";
    public const string Http = "Http";
}
