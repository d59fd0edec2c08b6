namespace glib;

/// <summary>Marks a channel of the framework.</summary>
public interface ICommunicationChannel;
