/*
 * Registers the music loop of the dungeon and four short effects, all computed from instruments.
 * The effects are lambdas that build a new mix on every call. Three of them lay a gliding wind
 * down first and pass the mix to Rung, which adds bells and reverb; the clank is wood alone. The
 * loop is written as a Score of three parts.
 */
using Velquin.ContentPacker.Sound;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Sounds;

/// <summary>The dungeon's music, and what its things sound like when they change.</summary>
internal static class DungeonSounds
{
    /// <summary>
    /// Bare file names: Add puts "audio/" in front when it registers them.
    /// </summary>
    public const string Kindle = "Dungeon_kindle.ogg", Clank = "Dungeon_clank.ogg";
    public const string Vanish = "Dungeon_vanish.ogg", Wake = "Dungeon_wake.ogg";

    [Assets]
    private static void Add()
    {
        Catalog.AddMusic($"audio/{DungeonModule.Music}", 0.28f, UnderTheClouds);
        // The wind glides up from 400 to 1800 hertz and the bells rise with it. Vanish below does
        // the reverse, with falling wind and falling bells.
        Catalog.AddSound($"audio/{Kindle}", 0.24f, () => Rung(new StereoMix(1.5f).Add(0, Wind(0.3f, 400, 1800)), ". . A5 D6"));
        Catalog.AddSound($"audio/{Vanish}", 0.22f, () => Rung(new StereoMix(1.5f).Add(0, Wind(0.7f, 1600, 300)), ". F#5 E5 B4"));
        Catalog.AddSound($"audio/{Wake}", 0.28f,
            () => Rung(new StereoMix(2.4f).Add(0, Wind(1.2f, 200, 1400)), "D4 . A4 . D5 E5 F#5 A5 . D6"));
        Catalog.AddSound($"audio/{Clank}", 0.28f, () =>
            new StereoMix(0.8f).Add(0, Wood(57)).Add(0.07f, Wood(62), 0.6f).Add(0.16f, Wood(45)).Reverberate(0.6f, 0.25f));
    }

    private static StereoMix Rung(StereoMix mix, string bells)
    {
        // Writes into the mix it was given, so the reverb below covers wind and bells alike. A dot
        // delays by 0.08 seconds: in ". . A5 D6" the A5 sounds at 0.16 and the D6 at 0.24.
        new Score(mix, 0.08f).Play(Bell, bells, 0.3f);
        return mix.Reverberate(1.2f, 0.35f);
    }

    /// <summary>Low strings around B, drops of water, and a flute far away.</summary>
    private static StereoMix UnderTheClouds()
    {
        const float step = 0.5f;
        // Eight bars of eight steps at half a second make 32 seconds, and all three parts below
        // are written out to eight bars. The flute's first note is the seventh step of bar two, 14
        // steps in, at 7 seconds.
        var mix = new StereoMix(8 * 8 * step, loops: true);
        new Score(mix, step)
            .Play(Zither, """
                B2 . . F#3 . . B3 .     | A2 . . E3 . . A3 .      | B2 . . F#3 . D4 B3 .    | F#2 . . F#3 . . A3 .
                E3 . . B3 . . E4 .      | D3 . . A3 . . F#4 .     | A2 . . E3 . A3 B3 .     | B2 . . F#3 . . . .
                """, 0.55f, -0.25f)
            .Play(Flute, """
                . . . . . . . .         | . . . . . . F#4 A4      | B4 - - - - - D5 B4      | A4 - F#4 - - - . .
                . . E4 F#4 B4 - - -     | A4 - - - D5 - E5 -      | F#5 - - E5 D5 - A4 -    | B4 - - - - - . .
                """, 0.18f, 0.3f)
            .Play(Bell, """
                . . . . B5 . . .        | . . E6 . . . . .        | . . . . . . . F#5       | . . . . . A5 . .
                . . . . . . . .         | . D6 . . . . . .        | . . . . . . . .         | . . . . F#6 . B5 .
                """, 0.08f, 0.6f);
        return mix.Reverberate(3.2f, 0.6f);
    }
}
