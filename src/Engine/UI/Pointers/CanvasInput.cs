using Engine.Scene;

namespace Engine.UI;

/// <summary>Lets the graphics of the canvas on its object take pointers. A nested canvas needs its own.</summary>
public sealed class CanvasInput : Component;
