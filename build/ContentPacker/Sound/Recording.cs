namespace Velquin.ContentPacker.Sound;

/// <summary>A sound that is synthesised when content is packed.</summary>
/// <param name="Path">Its asset path. The engine tells a sound's format from its data, so the name may end as the game asks for it.</param>
/// <param name="Peak">Its loudest sample, 1 being full scale.</param>
public sealed record Recording(string Path, float Peak, Func<Tape> Play);
