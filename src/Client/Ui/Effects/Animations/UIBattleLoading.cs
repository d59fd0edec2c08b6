/// <summary>Holds nothing; scripts know it by name.</summary>
public sealed class UIBattleLoading;
