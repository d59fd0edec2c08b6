using System.Numerics;

namespace Velquin.ContentPacker.Sound;

/// <summary>Single notes as samples at the rate of a <see cref="StereoMix"/>. Pitches count half tones, 69 being the A of 440 Hz.</summary>
public static class Instruments
{
    /// <summary>A silk string plucked near its end: the higher overtones die first.</summary>
    public static float[] Zither(int pitch) => Struck(pitch, attack: 0.004f, Enumerable.Range(1, 10).Select(n =>
        (n * (1 + 0.0002f * n * n), MathF.Sin(n * MathF.PI * 0.17f) / MathF.Pow(n, 1.6f), 4.6f / MathF.Pow(n, 0.75f))));

    /// <summary>A small bronze bell; its two lowest tones lie just apart and beat slowly.</summary>
    public static float[] Bell(int pitch) =>
        Struck(pitch, attack: 0.002f, [(1, 0.5f, 3.4f), (1.003f, 0.25f, 3), (2, 0.12f, 1.8f), (2.76f, 0.1f, 1.1f), (5.4f, 0.03f, 0.4f)]);

    /// <summary>A hollow wooden block under a felt mallet.</summary>
    public static float[] Wood(int pitch) =>
        Struck(pitch, attack: 0.0015f, [(1, 0.8f, 0.16f), (2.57f, 0.22f, 0.07f), (4.2f, 0.08f, 0.035f)]);

    /// <summary>A barrel drum: the skin's tones lie at no even distances, and the slap of the stick is gone at once.</summary>
    public static float[] Drum(int pitch) => Struck(pitch, attack: 0.002f,
        [(1, 1, 0.55f), (1.59f, 0.6f, 0.32f), (2.14f, 0.45f, 0.22f), (2.65f, 0.3f, 0.15f), (4.06f, 0.25f, 0.08f), (7.3f, 0.2f, 0.04f)]);

    /// <summary>A bamboo flute: the note swells, begins to waver and fades within its length.</summary>
    public static float[] Flute(int pitch, float seconds)
    {
        float[] breath = Wind(seconds, Hertz(pitch) * 2, Hertz(pitch) * 2);
        var note = new float[breath.Length];
        double phase = 0;
        for (int i = 0; i < note.Length; i++)
        {
            float time = (float)i / StereoMix.Rate;
            float waver = 0.005f * Math.Min(1, time / 0.9f) * MathF.Sin(MathF.Tau * 4.8f * time);
            phase = (phase + Math.Tau * Hertz(pitch) * (1 + waver) / StereoMix.Rate) % Math.Tau;
            float tone = MathF.Sin((float)phase) + 0.18f * MathF.Sin(2 * (float)phase) + 0.07f * MathF.Sin(3 * (float)phase);
            note[i] = 0.5f * tone * Swell(time / 0.16f) * Swell((seconds - time) / 0.4f) + 0.05f * breath[i];
        }
        return note;
    }

    /// <summary>A breath of air that rises and falls once while its colour glides between two frequencies.</summary>
    public static float[] Wind(float seconds, float fromHertz, float toHertz)
    {
        var noise = new Random(1);
        var sound = new float[(int)(seconds * StereoMix.Rate)];
        float low = 0, band = 0, softened = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            float progress = (float)i / sound.Length;
            float tuning = MathF.Tau * float.Lerp(fromHertz, toHertz, progress) / StereoMix.Rate;
            low += tuning * band;
            band += tuning * (noise.NextSingle() * 2 - 1 - low - 0.6f * band);
            softened += tuning * (band - softened);
            sound[i] = softened * Swell(progress * 2.5f) * Swell((1 - progress) * 1.7f);
        }
        return sound;
    }

    /// <summary>Tones that begin together, each a multiple of the pitch that takes its own seconds to fall silent.</summary>
    private static float[] Struck(int pitch, float attack, IEnumerable<(float Multiple, float Volume, float Seconds)> tones)
    {
        var audible = tones.Where(tone => tone.Multiple * Hertz(pitch) < StereoMix.Rate * 0.4f).ToList();
        var note = new float[(int)(audible.Max(tone => tone.Seconds) * StereoMix.Rate)];
        foreach (var (multiple, volume, seconds) in audible)
        {
            // A fading sine is a point that spirals inwards: one multiplication a sample.
            int length = (int)(seconds * StereoMix.Rate);
            var turn = Complex.FromPolarCoordinates(Math.Pow(0.001, 1.0 / length), Math.Tau * multiple * Hertz(pitch) / StereoMix.Rate);
            Complex point = volume;
            for (int i = 0; i < length; i++, point *= turn)
                note[i] += (float)point.Imaginary;
        }
        for (int i = 0; i < attack * StereoMix.Rate; i++)
            note[i] *= i / (attack * StereoMix.Rate);
        return note;
    }

    private static float Hertz(int pitch) => 440 * MathF.Pow(2, (pitch - 69) / 12f);

    private static float Swell(float progress) => progress >= 1 ? 1 : progress * progress * (3 - 2 * progress);
}
