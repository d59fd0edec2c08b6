/*
 * Takes a skill name item from the BattlePool, places it over the warrior's top point and
 * announces it with an event; items still on show go back to the pool when this layer is
 * destroyed, as the pool outlives it.
 */
using System.Numerics;
using Engine.Scene;

/// <summary>The layer in which the name of a skill appears over the warrior who uses it.</summary>
public sealed class BattleRecordPlayerShowSkillName : Component
{
    [ForScripts]
    public SceneObject? battleShowTextItem;

    /// <inheritdoc cref="battleShowTextItem"/>
    public Vector3 leftDirTrans = new(-1, 1, 1);

    public override void Destroying() => BattlePool.DisposeShowSkillNameList();

    public void SetSkillName(string? skillName, string? icon, int gameIndex, BattleRecordPlayerWarrior? targetWarrior)
    {
        // The point is looked up first, so that a warrior without one does not cost the pool an
        // item.
        if (targetWarrior?.GetPointByIndex(RolePoints.Top) is not { } top || BattlePool.GetShowSkillName() is not { } item)
            return;

        BattlePool.AddShowSkillNameText(item);
        ObjectUtils.ResetParentAndTransformToRaw(item, Owner);
        item.Transform.LocalPosition = Transform.PointToLocal(top.Transform.Position);
        item.Get<BattleShowTextItem>()?.SetSkillValue(skillName);
        EventCenter.Invoke(BattleEvents.SkillNameShown, new ShownSkillName(item, targetWarrior));
    }

    public void ResetSkillAnimation(SceneObject? obj) => BattlePool.RecycleShowSkilName(obj);
}
