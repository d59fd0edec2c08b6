namespace Engine.Graphics;

/// <summary>Draws the mesh of a figure, in the pose in which it is stored: meshes have no bones.</summary>
public sealed class SkinnedMeshDrawer : MeshDrawerBase;
