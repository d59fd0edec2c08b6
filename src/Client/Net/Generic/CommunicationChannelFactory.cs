using glib;

/// <summary>Makes the framework's channels by the name of their kind.</summary>
public static class CommunicationChannelFactory
{
    /// <summary>Null unless the type is exactly one of <see cref="CommunicationChannelType"/>.</summary>
    public static ICommunicationChannel? GetChannel(
        string? type, ICommunicationRootPtl? rootPtl, ICommunicationDataFormater? dataFormatter, ICommunicationTarget? target,
        object? param) => type switch
        {
            CommunicationChannelType.Tcp => new CommunicationChannel_Tcp(rootPtl, dataFormatter, target, param),
            CommunicationChannelType.Udp => new CommunicationChannel_Udp(rootPtl, dataFormatter, target, param),
            CommunicationChannelType.Http => new CommunicationChannel_Http(rootPtl, dataFormatter, target, param),
            _ => null,
        };
}
