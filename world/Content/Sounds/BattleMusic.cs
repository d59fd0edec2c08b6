/*
 * Composes one looping track and registers it under an audio path. Add hands the catalog the
 * method OnTheDrum, which makes an empty mix, lets a Score write six parts into it, and returns
 * the mix with reverb. Short patterns are repeated to full length by Music.Bars.
 */
using Velquin.ContentPacker.Sound;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Sounds;

/// <summary>The loop of the battles: the same five tones, but from B, over drums. A bar has eight steps.</summary>
internal static class BattleMusic
{
    [Assets]
    private static void Add() => Catalog.AddMusic("audio/BG_War_Battle_Loop01.ogg", 0.3f, OnTheDrum);

    private static StereoMix OnTheDrum()
    {
        const float step = 0.19f;
        // Sixteen bars of eight steps at 0.19 seconds make 24.32 seconds. If the number of bars
        // changes, this product and the repeats below must change together.
        var mix = new StereoMix(16 * 8 * step, loops: true);
        // Repeats times bars must come to 16: 4 × 4 for the drum, 8 × 2 for the wood, 2 × 8 for
        // the low zither. The second zither has only 8 bars and the flute rests for 8 before its
        // own 8, so the two take the tune in turn.
        new Score(mix, step)
            .Play(Drum, Music.Bars(4, """
                B1 . . B1 . . F#2 .       | B1 . . B1 . F#2 F#2 .    | B1 . . B1 . . F#2 .      | B1 . F#2 . B1 F#2 F#2 F#2
                """), 0.55f)
            .Play(Wood, Music.Bars(8, ". . B4 . . B4 . F#5 | . . B4 . F#5 . B4 B4"), 0.13f, 0.5f)
            .Play(Zither, Music.Bars(2, """
                B2 B2 F#3 B2 B3 B2 A3 F#3 | B2 B2 F#3 B2 B3 B2 D4 B3 | A2 A2 E3 A2 A3 A2 B3 A3  | A2 A2 E3 A2 A3 E3 F#3 A3
                D3 D3 A3 D3 D4 D3 E4 D4   | E3 E3 B3 E3 E4 E3 D4 B3  | F#2 F#3 A3 F#3 B3 F#3 A3 E3 | B2 B2 F#3 B2 B3 . F#3 A3
                """), 0.36f, -0.35f)
            .Play(Zither, """
                B4 . . D5 B4 . A4 F#4     | B4 . . . . . F#4 A4      | E5 . . D5 E5 . F#5 E5    | A4 . . . . . B4 D5
                F#5 . . E5 D5 . E5 F#5    | E5 . D5 B4 E5 . . D5     | B4 . A4 F#4 A4 . B4 A4   | B4 . . . . . . .
                """, 0.55f, 0.25f)
            .Play(Flute, Music.Bars(8, ". . . . . . . .") + """
                F#5 - - - B5 - - A5       | B5 - - - - - A5 F#5      | E5 - - F#5 A5 - - F#5    | E5 - - - - - D5 E5
                F#5 - - A5 B5 - D6 -      | B5 - - A5 B5 - - .       | A5 - F#5 - E5 - F#5 A5   | B5 - - - - - . .
                """, 0.27f, 0.15f)
            .Play(Bell, Music.Bars(4, "B4 . . . . . . . | . . . . . . . . | . . . . . . . . | . . . . . . . ."), 0.14f, -0.55f);
        return mix.Reverberate(1.4f, 0.3f);
    }
}
