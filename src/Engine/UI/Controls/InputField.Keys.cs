using System.Text.RegularExpressions;
using Engine.Input;
using Engine.Platform;

namespace Engine.UI;

public partial class InputField
{
    // They also match what is on the way to a number: nothing, a sign, a trailing point.
    [GeneratedRegex(@"^-?[0-9]*\z")]
    private static partial Regex IntegerSoFar { get; }

    [GeneratedRegex(@"^-?[0-9]*\.?[0-9]*\z")]
    private static partial Regex DecimalSoFar { get; }

    private void Take(Keystroke stroke)
    {
        string before = Content;
        if (stroke.Text is { } text)
            Insert(text);
        else if (!(stroke.IsShortcut && TakeShortcut(stroke.Key)))
            TakeKey(stroke);

        Touch();
        if (Content != before && IsEditing)
            Edited.Invoke(Content);
    }

    private bool TakeShortcut(Key key)
    {
        switch (key)
        {
            case Key.A:
                _buffer.Select(0, Content.Length);
                return true;
            case Key.C or Key.X when _buffer.HasSelection && Kind != InputKind.Password:
                App.Clipboard = _buffer.Selected;
                if (key == Key.X)
                    _buffer.Replace("");
                return true;
            case Key.V:
                Insert(App.Clipboard);
                return true;
            default:
                return false;
        }
    }

    private void TakeKey(Keystroke stroke)
    {
        bool selects = stroke.Modifiers.HasFlag(KeyModifiers.Shift);
        int direction = stroke.Key is Key.Left or Key.Backspace or Key.Up or Key.Home ? -1 : 1;
        int farEnd = direction < 0 ? 0 : Content.Length;

        // Steps by word would give away where a password has blanks.
        int Beside() => stroke.IsShortcut && Kind == InputKind.Password ? farEnd : _buffer.Beside(direction, stroke.IsShortcut);

        switch (stroke.Key)
        {
            case Key.Left or Key.Right when _buffer.HasSelection && !selects:
                _buffer.MoveTo(direction < 0 ? _buffer.Start : _buffer.End, selects: false);
                break;
            case Key.Left or Key.Right:
                _buffer.MoveTo(Beside(), selects);
                break;
            case Key.Home or Key.End or Key.Up or Key.Down when !MultiLine || stroke.IsShortcut || Missing(Label):
                _buffer.MoveTo(farEnd, selects);
                break;
            case Key.Home or Key.End or Key.Up or Key.Down:
                Show();
                bool leavesLine = stroke.Key is Key.Up or Key.Down;
                _buffer.MoveTo(leavesLine ? _view.InNextLine(Caret, direction) : _view.LineEnd(Caret, direction), selects);
                break;
            case Key.Backspace or Key.Delete:
                if (!_buffer.HasSelection)
                    _buffer.MoveTo(Beside(), selects: true);
                _buffer.Replace("");
                break;
            case Key.Enter when MultiLine && !stroke.IsShortcut:
                Insert("\n");
                break;
            case Key.Enter:
                string content = Content;
                EndEditing();
                Submitted.Invoke(content);
                break;
            case Key.Escape:
                EndEditing();
                break;
        }
    }

    private void Insert(string text)
    {
        text = text.ReplaceLineEndings(MultiLine ? "\n" : " ").Replace('\t', ' ');
        text = string.Concat(text.Where(c => c == '\n' || !char.IsControl(c)));
        if (CharacterLimit > 0)
            text = EditBuffer.Cut(text, Math.Max(0, CharacterLimit - (Content.Length - _buffer.Selected.Length)));

        Regex? form = Kind switch { InputKind.Integer => IntegerSoFar, InputKind.Decimal => DecimalSoFar, _ => null };
        text = form is null ? text : text.Trim();
        if (text.Length > 0 && form?.IsMatch(Content[.._buffer.Start] + text + Content[_buffer.End..]) != false)
            _buffer.Replace(text);
    }
}
