/*
 * Turns the command line into typed settings, or stops with a UsageException that names the option
 * at fault. Parse puts the arguments into a queue, and Take removes one option at a time together
 * with the values that belong to it. The Take helpers check each value before it reaches a
 * property. What depends on two options is checked at the end, when the queue is empty.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Engine.Platform;

namespace Velquin.Play;

/// <summary>What the command line asks for.</summary>
public sealed class Options
{
    public const string Help = """
        Usage: ./play [options]

          --server HOST:PORT  plays in the world of that version server instead of the local one;
                              one on another machine must be reached by https://HOST:PORT
          --data FOLDER       where the client keeps its files; a new folder is a first start
          --size WxH          size of the window in pixels
          --gallery [PAGE]    opens the gallery, or one page of it, instead of the game
          --log LEVEL         what goes to standard error: info, warning (the default), error or none

        For tests and pictures:
          --offscreen         no window and no sound device; draws all the same
          --frames N          ends after N frames
          --step SECONDS      every frame lasts exactly that long and waits for background work; the clock starts at a fixed date
          --seed N            seeds the random numbers; with --step, a run repeats picture for picture
          --picture N FILE    writes frame N as PNG; may be given several times. The first frame is 1
          --input FILE        plays recorded input, one event a line. Points are pixels from the lower left:
                                 5 click 800 54
                                10 down 667 120
                                12 move 700 120
                                14 up 700 120
                                16 wheel 0 -3
                                18 size 960 540
                                20 key LeftControl A
                                25 compose ni hao
                                30 text anything up to the end of the line

        Exit code: 0; 1 when the game cannot run, or when an error was logged in a run with --frames; 2 for wrong options.
        """;

    private const string SecureScheme = "https://";

    /// <summary>
    /// Options and their values share this queue, so an option must remove exactly its own words,
    /// or the next round takes a value for an option.
    /// </summary>
    private readonly Queue<string> _words;

    private Options(string[] arguments) => _words = new Queue<string>(arguments);

    public bool WantsHelp { get; private set; }

    public bool Offscreen { get; private set; }

    public (int Width, int Height)? Size { get; private set; }

    public int? Frames { get; private set; }

    public double? Step { get; private set; }

    public int? Seed { get; private set; }

    /// <summary>With full paths.</summary>
    public List<(int Frame, string File)> Pictures { get; } = [];

    public string? InputFile { get; private set; }

    /// <summary>Null for the game, empty for the gallery's list of pages.</summary>
    public string? GalleryPage { get; private set; }

    public string? DataFolder { get; private set; }

    /// <summary>Null for no log.</summary>
    public ConsoleLevel? LogLevel { get; private set; } = ConsoleLevel.Warning;

    /// <summary>HOST:PORT of another world's version server.</summary>
    public string? Server { get; private set; }

    /// <summary>
    /// Only two dashes mark an option, so "--seed -3" gets its negative number, while "--gallery
    /// --offscreen" leaves the page empty. An empty argument is no value either.
    /// </summary>
    private bool HasValue => _words.TryPeek(out string? next) && next != "" && !next.StartsWith("--", StringComparison.Ordinal);

    /// <exception cref="UsageException">An option is unknown, lacks its value or has a wrong one.</exception>
    public static Options Parse(params string[] arguments)
    {
        var options = new Options(arguments);
        while (options._words.TryDequeue(out string? option))
            options.Take(option);

        // Waits until all words are read, since --frames may follow --picture: "--picture 50 a.png
        // --frames 40" fails in either order. Without --frames the comparison with null is false
        // for every picture. Find then gives a default tuple, which the test of File tells from a
        // real match.
        if (options.Pictures.Find(picture => picture.Frame > options.Frames) is { File: not null } late)
            throw new UsageException($"Frame {late.Frame} cannot be pictured in a run of {options.Frames} frames.");
        return options;
    }

    private void Take(string option)
    {
        switch (option)
        {
            case "--help" or "-h":
                // Reading goes on, so a wrong option after --help still throws.
                WantsHelp = true;
                break;
            case "--offscreen":
                Offscreen = true;
                break;
            case "--size":
                Size = TakeSize(option);
                break;
            case "--frames":
                Frames = TakeNumber(option, 1, int.MaxValue, "a number of frames");
                break;
            case "--step":
                Step = TakeNumber(option, 0.000_001, 86_400, "the seconds of a frame, such as 0.0333");
                break;
            case "--seed":
                Seed = TakeNumber(option, int.MinValue, int.MaxValue, "a whole number");
                break;
            case "--picture":
                // Arguments are evaluated from left to right, which takes the frame from the queue
                // before the file. The path is resolved against the folder that is current now.
                Pictures.Add((TakeNumber(option, 1, int.MaxValue, "a frame from 1 up"), Path.GetFullPath(TakeWord(option, "a file"))));
                break;
            case "--input":
                InputFile = TakeWord(option, "a file");
                break;
            case "--gallery":
                GalleryPage = HasValue ? _words.Dequeue() : "";
                break;
            case "--data":
                DataFolder = TakeWord(option, "a folder");
                break;
            case "--log":
                LogLevel = TakeLevel(option);
                break;
            case "--server":
                Server = TakeServer(option);
                break;
            default:
                // A surplus word ends here too, such as the second one after --data.
                throw new UsageException($"There is no option {option}.");
        }
    }

    private string TakeWord(string option, string what) => HasValue ? _words.Dequeue() : throw Needs(option, what);

    /// <summary>
    /// The bounds choose the type: int for frames and seeds, double for the step. The float style
    /// lets "1e3" pass as 1000 frames, but 2.5 frames fail. Both bounds are allowed, and NaN fails
    /// the comparison.
    /// </summary>
    private T TakeNumber<T>(string option, T least, T most, string what)
        where T : struct, INumber<T> =>
        T.TryParse(TakeWord(option, what), NumberStyles.Float, CultureInfo.InvariantCulture, out T number)
        && number >= least && number <= most
            ? number
            : throw Needs(option, what);

    private (int, int) TakeSize(string option)
    {
        const string What = "a size such as 1280x720";
        // A side that is no whole number becomes 0, which the range below refuses. The pattern
        // also wants exactly two sides, so "1280" and "1280x720x2" fail.
        int[] sides = [.. TakeWord(option, What).Split('x').Select(side => int.TryParse(side, out int pixels) ? pixels : 0)];
        return sides is [> 0 and <= Screen.LargestSide, > 0 and <= Screen.LargestSide] ? (sides[0], sides[1]) : throw Needs(option, What);
    }

    private ConsoleLevel? TakeLevel(string option)
    {
        const string What = "info, warning, error or none";
        // Case does not matter. The word none gives null, which is a valid answer here and no
        // error.
        return TakeWord(option, What).ToLowerInvariant() switch
        {
            "info" => ConsoleLevel.Info,
            "warning" => ConsoleLevel.Warning,
            "error" => ConsoleLevel.Error,
            "none" => null,
            _ => throw Needs(option, What),
        };
    }

    private string TakeServer(string option)
    {
        const string What = "HOST:PORT";
        string server = TakeWord(option, What);
        // The scheme is cut off for the check alone; the caller gets the text with it.
        string place = server.StartsWith(SecureScheme, StringComparison.Ordinal) ? server[SecureScheme.Length..] : server;
        // The last colon parts host from port, since an IPv6 host in brackets has colons of its
        // own. A missing colon gives -1 and an empty host 0, and both are refused.
        int colon = place.LastIndexOf(':');
        // Parsing as ushort limits the port to 65535, so "localhost:70000" fails.
        return colon > 0 && Uri.CheckHostName(place[..colon]) != UriHostNameType.Unknown && ushort.TryParse(place[(colon + 1)..], out _)
            ? server
            : throw Needs(option, What);
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write throw inside an
    /// expression.
    /// </summary>
    private static UsageException Needs(string option, string what) => new($"{option} needs {what}.");
}
