/// <summary>What a side effect of a battle record does. Other numbers are carried along and change nothing.</summary>
public enum NormalInstanceActionId
{
    ClientActionId_BuffChange = 1,
    ClientActionId_HpDelta = 2,
    ClientActionId_Respawn = 3,
    ClientActionId_Vimpire = 4,
    ClientActionId_ConsumeHp = 5,
    ClientActionId_AddShield = 7,
    ClientActionId_RemoveShield = 8,
}
