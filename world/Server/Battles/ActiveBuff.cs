namespace Velquin.Server;

/// <summary>A buff on a fighter: how thick it lies, who put it there, and the round after which it is gone.</summary>
internal readonly record struct ActiveBuff(uint Layers, Fighter Source, uint LastRound);
