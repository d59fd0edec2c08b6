using Velquin.ContentPacker.Sound;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Sounds;

/// <summary>The few bars with which a battle ends: rising for a victory, sinking for a defeat.</summary>
internal static class ResultSounds
{
    [Assets]
    private static void Add()
    {
        Catalog.AddSound(InterfaceSounds.Bundle + VictoryPart.Sound, 0.3f, () => Phrase("D4 A4 D5 . E5 F#5 A5 . D6", 0.1f));
        Catalog.AddSound(InterfaceSounds.Bundle + DefeatPart.Sound, 0.26f, () => Phrase("A4 . F#4 E4 . B3 . . A3", 0.17f));
    }

    private static StereoMix Phrase(string notes, float beat)
    {
        var mix = new StereoMix(3.2f).Add(0, Wood(50), 0.7f);
        new Score(mix, beat).Play(Zither, notes, 0.8f);
        return mix.Reverberate(1.3f, 0.3f);
    }
}
