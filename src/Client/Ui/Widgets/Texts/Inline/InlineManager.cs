using Engine.Scene;

/// <summary>A mark that templates and scripts know; it does nothing.</summary>
public sealed class InlineManager : Component;
