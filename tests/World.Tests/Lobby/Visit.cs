using System.Text;

namespace World.Tests;

/// <summary>Recorded input for the real program: the way into the lobby, then what is added. Places are those of the drawing.</summary>
internal sealed class Visit
{
    private const int Pause = 8;

    private readonly StringBuilder _input = new();
    private readonly List<int> _pictures = [];
    private int _frame = 50;

    /// <summary>Where there is nothing to download, the first click meets the login page's scenery.</summary>
    public Visit() => Click(772, 534).Wait(42).Click(800, 696).Wait(55);

    public Visit Click(int x, int y) => Event($"down {x} {750 - y}", 1).Event($"up {x} {750 - y}", Pause);

    public Visit Type(string line) => Event($"text {line}", 1).Event("key Enter", Pause);

    public Visit Back() => Event("key Escape", Pause);

    public Visit Look()
    {
        _pictures.Add(_frame);
        return Wait(1);
    }

    /// <summary>Fails on any logged error.</summary>
    public GameRun Run(GameProgram program, params string[] options) =>
        program.Run(_frame, _input.ToString(), [.. _pictures], ["--step", "0.1", .. options]).Expect();

    private Visit Wait(int frames)
    {
        _frame += frames;
        return this;
    }

    private Visit Event(string what, int frames)
    {
        _input.AppendLine($"{_frame} {what}");
        return Wait(frames);
    }
}
