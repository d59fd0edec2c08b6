namespace Velquin.ContentPacker.Sound;

/// <summary>
/// Adds voices to a mix. A voice is a line of steps such as "D4 . F#4 A4 | B4 - - .":
/// a note, "." for a rest, "-" to hold the note before, and bar lines for the reader.
/// </summary>
public sealed class Score(StereoMix mix, float secondsPerStep)
{
    private const string HalfTones = "C.D.EF.G.A.B";

    private readonly Random _hand = new(7);

    /// <summary>Plays a voice on an instrument whose notes ring out by themselves.</summary>
    public Score Play(Func<int, float[]> instrument, string voice, float volume, float pan = 0) =>
        Play((pitch, _) => instrument(pitch), voice, volume, pan);

    /// <summary>Plays a voice on an instrument that takes a pitch and a length in seconds.</summary>
    public Score Play(Func<int, float, float[]> instrument, string voice, float volume, float pan = 0)
    {
        string[] steps = voice.Split([' ', '|', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        Dictionary<(string, int), float[]> played = [];
        for (int i = 0; i < steps.Length; i++)
        {
            if (steps[i] is "." or "-")
                continue;

            int length = 1 + steps.Skip(i + 1).TakeWhile(step => step == "-").Count();
            if (!played.TryGetValue((steps[i], length), out float[]? note))
            {
                note = instrument(Pitch(steps[i]), length * secondsPerStep);
                played[(steps[i], length)] = note;
            }

            // No hand strikes twice alike; notes that do sound like a machine.
            float late = _hand.NextSingle() * 0.04f * secondsPerStep;
            mix.Add(i * secondsPerStep + late, note, volume * (0.8f + 0.2f * _hand.NextSingle()), pan);
        }
        return this;
    }

    private static int Pitch(string note) => note switch
    {
        [>= 'A' and <= 'G' and var letter, >= '0' and <= '8' and var octave] => 12 * (octave - '0' + 1) + HalfTones.IndexOf(letter),
        [var letter, '#', var octave] => Pitch($"{letter}{octave}") + 1,
        _ => throw new ContentException($"\"{note}\" is no note"),
    };
}
