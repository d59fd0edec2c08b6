namespace Velquin.Benchmarks;

/// <summary>What it costs to open a window of the lobby again, against drawing the lobby once. Every pixel is painted, and counts.</summary>
internal static class WindowOpenings
{
    private const string Lobby = "UILobbyMain";
    private const int Times = 6, FramesOpen = 12, FramesApart = 28, FramesToLobby = 480;

    // The clicks on the way into the lobby, and those on the entries of heroes, backpack, chat, notices and settings.
    private static readonly string[] Way = ["150 click 772 216", "330 click 800 54"];
    private static readonly string[] Entries = ["450 56", "556 56", "200 40", "1282 620", "1310 713"];

    public static void Describe()
    {
        FrameCost[] frames = Play();
        double lobbyOnce = Race.Median(frames.Where(frame => frame.Window == Lobby).Select(frame => frame.Milliseconds));
        Console.WriteLine($"Opened again, in the longest frame, against the {lobbyOnce:N1} ms of drawing the lobby");
        foreach (var window in Openings(frames).GroupBy(opening => opening.Window, opening => opening.Milliseconds))
            Race.PrintBar($"{window.Key}, times", Race.Median(window.Skip(1)) / lobbyOnce, 3);
    }

    private static FrameCost[] Play()
    {
        string input = Path.GetTempFileName();
        int count = Entries.Length * Times;
        File.WriteAllLines(input, [.. Way, .. Enumerable.Range(0, count).SelectMany(Visit)]);
        try
        {
            return ProbedProgram.PaintedFrames(input, FramesToLobby + count * FramesApart)[(FramesToLobby - 1)..];
        }
        finally
        {
            File.Delete(input);
        }

        static IEnumerable<string> Visit(int number)
        {
            int frame = FramesToLobby + number * FramesApart;
            return [$"{frame} click {Entries[number % Entries.Length]}", $"{frame + FramesOpen} key Escape"];
        }
    }

    private static IEnumerable<(string Window, double Milliseconds)> Openings(FrameCost[] frames) =>
        from number in Enumerable.Range(1, frames.Length - 1)
        where frames[number].Window != Lobby && frames[number - 1].Window == Lobby
        select (frames[number].Window, frames[(number - 1)..(number + FramesOpen / 2)].Max(frame => frame.Milliseconds));
}
