namespace glib;

/// <summary>The root protocol object of a default channel. It holds nothing.</summary>
public sealed class CommunicationRootDefault : ICommunicationRootPtl;
