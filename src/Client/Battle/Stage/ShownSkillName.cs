using Engine.Scene;

/// <summary>The name of a skill has appeared over the warrior who uses it.</summary>
public readonly record struct ShownSkillName(SceneObject Item, BattleRecordPlayerWarrior Actor);
