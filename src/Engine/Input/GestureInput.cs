using Engine.Scene;

namespace Engine.Input;

/// <summary>Marks the main camera's object as the one whose view takes gestures. It is only looked up.</summary>
public sealed class GestureInput : Component;
