namespace Engine.Graphics;

/// <summary>Draws a mesh.</summary>
public sealed class MeshDrawer : MeshDrawerBase;
