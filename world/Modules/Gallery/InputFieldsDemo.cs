/*
 * Subscribes at creation to the input fields below it and puts each report at the head of a capped
 * list, which is joined into one text. Apart from that, each frame compares the text being
 * composed with the one last shown.
 */
using Engine.Input;

/// <summary>Tells what the fields below it report, newest first.</summary>
public sealed class InputFieldsDemo : ScriptComponent
{
    private const int MostLines = 24, LongestExcerpt = 12;

    public Text Composition = null!, Events = null!;

    private readonly List<string> _lines = [];
    /// <summary>
    /// Null at first, so that even an empty composition counts as a change and gets its text.
    /// </summary>
    private string? _composed;

    public override void OnCreate()
    {
        foreach (var field in this.GetAllBelow<InputField>())
        {
            field.Edited.Add(_ => Tell("Edited", field));
            field.Submitted.Add(_ => Tell("Submitted", field));
            field.EditEnded.Add(_ => Tell("Ended", field));
        }
    }

    public override void OnFrame()
    {
        if (_composed == TextInput.Composition)
            return;

        _composed = TextInput.Composition;
        Composition.Content = _composed == "" ? "Nothing is being composed" : $"Composing: {_composed}";
    }

    private void Tell(string what, InputField field)
    {
        // Cuts by runes, since counting chars could split a surrogate pair.
        string end = string.Concat(field.Content.ReplaceLineEndings(" ").EnumerateRunes().TakeLast(LongestExcerpt));
        _lines.Insert(0, $"{what}: {(field.Kind == InputKind.Password ? "(secret)" : end)}");
        if (_lines.Count > MostLines)
            _lines.RemoveAt(MostLines);
        Events.Content = string.Join('\n', _lines);
    }
}
