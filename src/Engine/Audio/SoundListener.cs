using Engine.Scene;

namespace Engine.Audio;

/// <summary>The player's ear. While none is live, sources keep their time but nothing sounds.</summary>
public sealed class SoundListener : Component
{
    private static readonly HashSet<SoundListener> Live = [];

    internal static bool IsPresent => Live.Count > 0;

    public override void Enabled() => Live.Add(this);

    public override void Disabled() => Live.Remove(this);
}
