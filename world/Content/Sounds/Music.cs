/*
 * Composes two looping tracks and offers the helper Bars, with which BattleMusic also repeats its
 * patterns. Add registers both loops by handing the catalog the methods that compose them. Each of
 * these fixes a step length, sizes the mix from bars times eight steps, has a Score write the
 * parts into that mix, and returns it with reverb. Length and notes are stated separately, so they
 * have to be kept in agreement by hand.
 */
using Velquin.ContentPacker.Sound;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Sounds;

/// <summary>The two loops, in the five-tone scale on D. A bar has eight steps.</summary>
internal static class Music
{
    [Assets]
    private static void Add()
    {
        // The first argument is the key of the track; the sound itself is computed by the method
        // named last, not read from that path.
        Catalog.AddMusic("audio/BG_Games_Loop01.mp3", 0.34f, Crossing);
        Catalog.AddMusic("audio/BG_Home_Loop01.ogg", 0.32f, LanternRoad);
    }

    /// <summary>The login page: a flute over a zither that rocks like the boat.</summary>
    private static StereoMix Crossing()
    {
        const float step = 0.46f;
        // Twelve bars of eight steps at 0.46 seconds make 44.16 seconds. The three parts below are
        // written as three rows of four bars to match.
        var mix = new StereoMix(12 * 8 * step, loops: true);
        new Score(mix, step)
            .Play(Zither, """
                D3 A3 D4 E4 F#4 . A3 .  | B2 F#3 B3 D4 F#4 . D4 . | E3 B3 E4 F#4 A4 . E4 .  | A2 E3 A3 B3 E4 . B3 .
                D3 A3 D4 E4 F#4 . A3 .  | B2 F#3 B3 D4 F#4 . D4 . | E3 B3 D4 E4 B4 . A4 .   | A2 E3 A3 D4 E4 . A3 .
                B2 F#3 B3 D4 F#4 . D4 . | F#3 A3 E4 F#4 A4 . E4 . | A2 E3 A3 B3 E4 . B3 .   | D3 A3 D4 F#4 A4 B4 D5 .
                """, 0.5f, -0.3f)
            .Play(Flute, """
                . . . . . . A4 B4       | D5 - - - B4 - D5 E5     | F#5 - - E5 B4 - D5 -    | E5 - - - - - . .
                F#5 - - A5 F#5 - E5 -   | D5 - - - B4 - A4 -      | B4 - - D5 E5 - F#5 -    | E5 - - - - - . .
                F#5 - A5 - B5 - - -     | A5 - F#5 - E5 - - D5    | E5 - - F#5 E5 - B4 -    | D5 - - - - - . .
                """, 0.24f, 0.2f)
            .Play(Bell, """
                D5 . . . . . . .        | . . . . . . . .         | . . . . . . . .         | . . . . A5 . B5 .
                D6 . . . . . . .        | . . . . . . . .         | . . . . . . . .         | . . . . E6 . A5 .
                B5 . . . . . . .        | . . . . . . . .         | . . . . . . . .         | . . . . . . A5 .
                """, 0.1f, 0.55f);
        // Reverb comes after the score, since it works on the notes already in the mix. The
        // score's own result is dropped: its parts have gone into mix.
        return mix.Reverberate(2.8f, 0.55f);
    }

    /// <summary>The lobby: a walking tune on the zither with wood blocks, answered by the flute.</summary>
    private static StereoMix LanternRoad()
    {
        const float step = 0.34f;
        // Sixteen bars of eight steps at 0.34 seconds make 43.52 seconds.
        var mix = new StereoMix(16 * 8 * step, loops: true);
        // Both zithers are written out in full. The flute rests for eight bars, plays four and
        // then stays out for the last four, so it sounds just where the upper zither thins out to
        // a few notes. The wood repeats two bars eight times and the bell four bars four times, 16
        // each.
        new Score(mix, step)
            .Play(Zither, """
                A4 . B4 D5 E5 . D5 .    | B4 . A4 F#4 B4 . . .    | E4 . F#4 A4 B4 . D5 B4  | A4 . F#4 E4 A4 . . .
                A4 . B4 D5 E5 . F#5 .   | E5 D5 B4 . D5 . . B4    | A4 . B4 A4 F#4 . E4 .   | D4 . . . . . F#4 A4
                B4 . . . F#4 . . .      | A4 . . . F#4 . E4 .     | E4 . . . B4 . . .       | A4 . . . E4 F#4 A4 B4
                D5 . E5 F#5 A5 . F#5 .  | E5 . D5 B4 D5 . . .     | E5 . D5 B4 A4 . B4 .    | D5 . . . . . . .
                """, 0.55f, 0.2f)
            .Play(Zither, """
                D3 . A3 . D4 . A3 .     | B2 . F#3 . B3 . F#3 .   | E3 . B3 . E3 . B3 .     | A2 . E3 . A3 . E3 .
                D3 . A3 . D4 . A3 .     | B2 . F#3 . B3 . F#3 .   | A2 . E3 . A3 . E3 .     | D3 . A3 . D3 . . .
                B2 F#3 B3 . D4 . B3 .   | D3 A3 D4 . A3 . D4 .    | E3 B3 D4 . E4 . B3 .    | A2 E3 A3 . B3 . A3 .
                D3 . A3 . D4 . A3 .     | B2 . F#3 . B3 . F#3 .   | A2 . E3 . A3 . E3 .     | D3 . A3 . D4 E4 F#4 .
                """, 0.42f, -0.35f)
            .Play(Flute, Bars(8, ". . . . . . . .") + """
                F#5 - - - A5 - B5 -     | A5 - - F#5 - - . .      | E5 - - F#5 E5 - D5 -    | E5 - - - - - . .
                """, 0.22f, -0.1f)
            .Play(Wood, Bars(8, ". . D5 . . . A4 . | . . D5 . . D5 A4 ."), 0.1f, 0.5f)
            .Play(Bell, Bars(4, "D6 . . . . . . . | . . . . . . . . | . . . . . . . . | . . . . . . A5 ."), 0.07f, -0.55f);
        return mix.Reverberate(2, 0.42f);
    }

    /// <summary>
    /// Counts copies, not bars: a two-bar pattern taken 8 times gives 16 bars. A bar line follows
    /// every copy, the last one too, so Bars(2, "D5 .") gives "D5 . | D5 . | " and more bars can be
    /// joined on directly. Zero copies give an empty string; a negative number throws.
    /// </summary>
    public static string Bars(int times, string bars) => string.Concat(Enumerable.Repeat(bars + " | ", times));
}
