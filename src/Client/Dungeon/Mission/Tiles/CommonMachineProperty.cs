using Engine;
using Engine.Scene;

/// <summary>One state of a machine, and the tile that gives it its look.</summary>
[Authored]
public struct CommonMachineProperty
{
    public int machineState;
    public MachineTile? machineTile;
    public SceneObject? destroyEffect;

    /// <summary>The item that was last built for this state.</summary>
    [NotAuthored]
    public SceneObject? machineTileObj;
}
