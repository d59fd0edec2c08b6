using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

/// <summary>Places objects in the world.</summary>
[ForScripts]
public static class SceneObjectUtils
{
    private static Transform? tempTransform;

    /// <summary>Reads the target's local pose as one within that space, and moves it there without changing its parent.</summary>
    public static void AsLocalToWorld(Transform target, Transform localSpace)
    {
        target.Position = localSpace.PointToWorld(target.LocalPosition);
        target.Rotate(localSpace.EulerAngles, worldAxes: true);
        target.LocalScale = target.WorldScale / localSpace.LocalScale;
    }

    /// <inheritdoc cref="AsLocalToWorld(Transform, Transform)"/>
    public static void AsLocalToWorld(
        Transform target, Vector3 assumeParentPosition, Vector3 assumeParentEulerAngles, Vector3 assumeParentScale)
    {
        CreatTempSceneObject();
        Transform space = tempTransform!;
        space.Position = assumeParentPosition;
        space.EulerAngles = assumeParentEulerAngles;
        space.LocalScale = assumeParentScale;
        AsLocalToWorld(target, space);
    }

    public static void DebugGetLocalSpace(Transform target, Transform localSpace) => AsLocalToWorld(target, localSpace);

    public static void CreatTempSceneObject()
    {
        if (tempTransform == null)
            tempTransform = new SceneObject(nameof(SceneObjectUtils)) { Active = false }.Transform;
    }

    /// <summary>The mean of the centres of the active meshes on and below the object; zero without any.</summary>
    public static Vector3 GetCenter(SceneObject obj)
    {
        Renderer[] meshes = Array.FindAll(obj.GetAllBelow<Renderer>(), renderer => renderer is MeshDrawer or SkinnedMeshDrawer);
        return meshes.Aggregate(Vector3.Zero, (sum, mesh) => sum + mesh.Bounds.Center) / Math.Max(meshes.Length, 1);
    }

    public static T EnsureComponent<T>(SceneObject obj) where T : Component => obj.GetOrAdd<T>();
}
