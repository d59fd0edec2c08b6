namespace Engine;

/// <summary>One entry of the <see cref="GameConsole"/>. The text of an exception holds its stack.</summary>
/// <param name="Subject">The engine object that the entry is about, if any.</param>
public readonly record struct ConsoleEntry(ConsoleLevel Level, string Text, object? Subject = null, Exception? Exception = null)
{
    public bool IsError => Level >= ConsoleLevel.Error;

    public override string ToString() => $"[{Level}] {Text}";
}
