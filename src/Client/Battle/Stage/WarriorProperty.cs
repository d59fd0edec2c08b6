using System.Numerics;
using Engine.Scene;

/// <summary>The place of an effect that is drawn with a warrior but stands elsewhere.</summary>
public struct WarriorProperty
{
    public Transform? parentTrans;
    public Vector3 targetWorldPosition;
}
