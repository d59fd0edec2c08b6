/// <summary>The occasions for which a model may have a sound.</summary>
public enum WarriorSoundType
{
    None = -1,
    DEATH,
    ATTACK,
    SKILL1,
    SKILL2,
}
