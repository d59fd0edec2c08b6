using Engine.Scene;

/// <summary>The table of sounds on a model.</summary>
public sealed class RoleWarriorSound : Component
{
    public WarriorSound[]? warriorSounds;

    public WarriorSound? GetWarriorSoundByType(WarriorSoundType warriorSoundType) =>
        warriorSounds?.Cast<WarriorSound?>().FirstOrDefault(sound => sound?.soundType == warriorSoundType);
}
