using System.Numerics;
using Engine;
using Engine.Scene;

/// <summary>A dropped box that shows one more of its looks, in one of its sizes, each time it appears.</summary>
public sealed class BattleRecordDropItem : Component
{
    public SceneObject?[]? boxObj;
    public float[] scales = [0.8f, 0.9f, 1];

    public override void Enabled()
    {
        if (boxObj is not { Length: > 0 })
            return;
        ObjectUtils.SetSceneObjectActiveStateSafe(true, boxObj[RandomSource.Shared.Range(0, boxObj.Length)]);
        if (scales.Length > 0)
            Transform.LocalScale = new Vector3(scales[RandomSource.Shared.Range(0, scales.Length)]);
    }
}
