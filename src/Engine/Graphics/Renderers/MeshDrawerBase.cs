namespace Engine.Graphics;

/// <summary>
/// What <see cref="MeshDrawer"/> and <see cref="SkinnedMeshDrawer"/> share. Neither derives from the other: callers tell them apart.
/// </summary>
public abstract class MeshDrawerBase : Renderer
{
    private int _filledVersion;

    private protected MeshDrawerBase()
    {
    }

    /// <summary>A change of the mesh up to the late frame shows in that frame's picture.</summary>
    [Authored]
    public Mesh? Mesh { get; set => SetShape(ref field, value); }

    public override void LateFrame() => SetShape(ref _filledVersion, Mesh?.Version ?? 0);

    protected override void FillMesh(MeshBuilder mesh) => Mesh?.AddTo(mesh);
}
