namespace glib;

/// <summary>Marks the root protocol object of a channel.</summary>
public interface ICommunicationRootPtl;
