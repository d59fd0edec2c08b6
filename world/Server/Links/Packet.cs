namespace Velquin.Server;

/// <summary>A request as it came off the wire, its chunks joined and its body unscrambled.</summary>
/// <param name="ClaimedUid">Whom the sender says it speaks for, which proves nothing.</param>
internal readonly record struct Packet(uint Command, uint Sequence, ulong ClaimedUid, byte[] Body);
