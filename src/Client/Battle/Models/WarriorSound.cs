using Engine;

/// <summary>What a model plays on one occasion, and after how many seconds.</summary>
[Authored]
public struct WarriorSound
{
    public WarriorSoundType soundType;
    public string? soundName;
    public float delay;
}
