using glib;

/// <summary>An event of the warrior whose side and position are in <c>uInt0</c> and <c>uInt1</c>.</summary>
public abstract class FBattleWarriorEvent : FBattleEvent
{
    protected uint _warriorIndex;
    protected uint _warriorPos;

    /// <summary>Whoever stands there now.</summary>
    protected BattleRecordPlayerWarrior? Warrior => WarriorAt(_warriorIndex, _warriorPos);

    protected override void ReadParam(ParamDataBusFull slots) => (_warriorIndex, _warriorPos) = (slots.uInt0, slots.uInt1);
}
