using Pbdef;

/// <summary>A state that changes how a warrior looks has begun or ended: Freeze, Stun, Petrify or Soul. With a death, all of them end.</summary>
public readonly record struct WarriorStateChange(BattleRecordPlayerWarrior Warrior, BATTLE_STATE State, bool HasBegun);
