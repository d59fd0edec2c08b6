namespace Velquin.ContentPacker.Sound;

/// <summary>A class in the content's Sounds folder that lists recordings; they are played anew when that folder changes.</summary>
public interface ISoundBank
{
    IEnumerable<Recording> Recordings { get; }
}
