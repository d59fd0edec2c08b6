/*
 * Calls TestDesztroy before each CreateReward and again on disabling, so toggling the object
 * repeats the drop from the manager's torn-down state; enabling does nothing until both references
 * are set.
 */
using System.Numerics;
using Engine.Scene;

/// <summary>Drops a monster's coins and orbs whenever it is shown.</summary>
public sealed class TestReward : Component
{
    public BattleLevelRewardManager? battleLevelRewardManager;
    public Transform? warriorTrans;

    public override void Enabled()
    {
        if (battleLevelRewardManager == null || warriorTrans == null)
            return;
        battleLevelRewardManager.TestDesztroy();
        battleLevelRewardManager.CreateReward(Vector3.Zero, warriorTrans);
    }

    public override void Disabled() => battleLevelRewardManager?.TestDesztroy();
}
