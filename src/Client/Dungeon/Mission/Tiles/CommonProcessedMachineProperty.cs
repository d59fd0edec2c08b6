using Engine;
using Engine.Scene;

/// <summary>What a state of a machine does to another machine and to the camera; scripts carry it out.</summary>
[Authored]
public struct CommonProcessedMachineProperty
{
    public int machineState;
    public bool affectIsCameraMove;
    public float affectCameraMoveSpeed;
    public Cell affectCameraMoveEndPoint;
    public uint affectCameraStartDelayTime;
    public uint affectCameraEndDelayTime;
    public MachineTile? affectMachineTile;
    public Cell affectMachinePos;
    public int affectMachineState;
    public SceneObject? affectDestroyEffect;
}
