using Engine;

/// <summary>A signal with one argument, under the name that scripts know.</summary>
public class CommonEngineEventImpl<T> : Signal<T>;
