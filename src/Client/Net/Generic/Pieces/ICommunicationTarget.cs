namespace glib;

/// <summary>Marks what a channel talks to.</summary>
public interface ICommunicationTarget;
