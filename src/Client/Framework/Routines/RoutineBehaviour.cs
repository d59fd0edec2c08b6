using Engine.Scene;

/// <summary>A component that only serves as the host of routines.</summary>
public sealed class RoutineBehaviour : Component
{
    /// <summary>The host in the slot; a missing or destroyed one is first made anew on a scene object of its own.</summary>
    internal static RoutineBehaviour Ensure(ref RoutineBehaviour? slot, string name, bool keepAcrossScenes)
    {
        if (slot == null)
        {
            var host = new SceneObject(name);
            if (keepAcrossScenes)
                host.KeepAcrossScenes();
            slot = host.Add<RoutineBehaviour>();
        }
        return slot;
    }
}
