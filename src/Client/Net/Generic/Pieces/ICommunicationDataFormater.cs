namespace glib;

/// <summary>Marks the data formatter of a channel.</summary>
public interface ICommunicationDataFormater;
