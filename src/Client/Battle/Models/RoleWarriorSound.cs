/*
 * Scans the table in order, so the first entry for an occasion wins; an occasion without one, or
 * an unset table, gives null.
 */
using Engine.Scene;

/// <summary>The table of sounds on a model.</summary>
public sealed class RoleWarriorSound : Component
{
    public WarriorSound[]? warriorSounds;

    public WarriorSound? GetWarriorSoundByType(WarriorSoundType warriorSoundType)
    {
        foreach (WarriorSound sound in warriorSounds ?? [])
        {
            if (sound.soundType == warriorSoundType)
                return sound;
        }
        return null;
    }
}
