/*
 * Plays typing, keys, clicks and input-method compositions into a text field and checks its
 * content, caret, label and signals. The constructor builds the field and clicks into it, so each
 * test starts during an edit. A test then hands a script to Play, which runs a Step after each
 * frame, and compares State, the label or the signals.
 */
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Engine.Tests;

public sealed class InputFieldTests : ControlTest
{
    private readonly InputField _field;

    /// <summary>Eight characters wide and two lines high.</summary>
    public InputFieldTests()
    {
        _field = Control<InputField>(0, 0, 80, 20);
        _field.Label = Label("", 80, 20, _field);
        Play("click 5 15");
        Pass(1);
    }

    /// <summary>The content with "|" at the caret and "^" at the selection's other end.</summary>
    private string State => _field.Caret == _field.SelectionAnchor ? _field.Content.Insert(_field.Caret, "|")
        : _field.Content.Insert(_field.Caret, "|").Insert(_field.SelectionAnchor + (_field.SelectionAnchor > _field.Caret ? 1 : 0), "^");

    /// <summary>
    /// State inserts the caret mark first, which shifts an anchor behind it by one: caret 1 and
    /// anchor 3 in abc give a|bc^. Clicks go to the nearest gap between characters of 10 units, so
    /// x 12 becomes 1 and x 47 becomes 5. Keys pressed during a composition leave the content
    /// alone.
    /// </summary>
    [Theory]
    [InlineData("type abc, key Left, type d, key Delete", "abd|")]
    [InlineData("type ab cd, key Ctrl+Backspace", "ab |")]
    [InlineData("type a\U0001F600e\u0301, key Backspace, key Left", "a|\U0001F600")]
    [InlineData("type abc, key Shift+Left, key Shift+Left", "a|bc^")]
    [InlineData("type abc, key Shift+Home, key Right", "abc|")]
    [InlineData("type ab, key Ctrl+A, key Ctrl+X, key Ctrl+V, key Ctrl+V", "abab|")]
    [InlineData("type abcdef; down 12 15; move 47 15; up 47 15", "a^bcde|f")]
    [InlineData("type ab cd; click 35 15; click 35 15", "ab ^cd|")]
    [InlineData("type a; compose zhong; key Backspace, key Enter; type 中", "a中|")]
    [InlineData("type ab, key Ctrl+A; compose wen; type 文", "文|")]
    [InlineData("type a, key Enter, type b", "a|")]
    [InlineData("type a\r\nb\u0007", "a b|")]
    public void Editing(string script, string state)
    {
        Play(script);

        Assert.Equal(state, State);
    }

    /// <summary>
    /// The limit counts UTF-16 units: after ab the emoji needs two and is dropped whole, while c
    /// still fits. Typing over a selection frees its room first. A limit of 0 means none.
    /// </summary>
    [Theory]
    [InlineData(InputKind.Any, 3, "type ab, type \U0001F600, type cd", "abc")]
    [InlineData(InputKind.Any, 3, "type abc, key Shift+Left, type de", "abd")]
    [InlineData(InputKind.Integer, 0, "type -, type 1, type a, type ., type -, type 2", "-12")]
    [InlineData(InputKind.Decimal, 0, "type 1, type ., type ., type 5", "1.5")]
    public void Kind_and_limit_bind_the_user(InputKind kind, int limit, string script, string content)
    {
        (_field.Kind, _field.CharacterLimit) = (kind, limit);

        Play(script);

        Assert.Equal(content, _field.Content);
    }

    /// <summary>
    /// Ten digits with the caret at the end show the last eight, so a click at x 11 lands one gap
    /// into a window that starts at 2: caret 3. A composition covers the selection in the label,
    /// yet the content keeps it.
    /// </summary>
    [Theory]
    [InlineData(false, "type ab, key Left; compose chi", "achib", "a|b")]
    [InlineData(false, "type abcd, key Shift+Left, key Shift+Left; compose chi", "abchi", "ab|cd^")]
    [InlineData(false, "type 0123456789", "23456789", "0123456789|")]
    [InlineData(false, "type 0123456789; key Home", "01234567", "|0123456789")]
    [InlineData(false, "type 0123456789; click 11 15", "23456789", "012|3456789")]
    [InlineData(false, "type 0123456789; key Escape", "01234567", "0123456789|")]
    [InlineData(true, "type abc, key Enter, type d, key Enter, type efg", "d\nefg", "abc\nd\nefg|")]
    [InlineData(true, "type abc\nde\nf; key Up, key End, key Up", "abc\nde\n", "ab|c\nde\nf")]
    public void The_label_shows_what_is_around_the_caret(bool multiLine, string script, string shown, string state)
    {
        _field.MultiLine = multiLine;

        Play(script);

        Assert.Equal((shown, state), (_field.Label!.Content, State));
    }

    [Fact]
    public void Blanks_at_the_end_of_a_line_do_not_carry_the_caret_out_of_the_field()
    {
        _field.MultiLine = true;

        // Fourteen characters would put the caret at 140; it has to stop at the right edge, 80.
        _field.Content = "ab" + new string(' ', 12);
        Step();

        Assert.Equal(80, _field.Label!.GetBelow<FieldMarks>()!.CaretOnScreen().XMin);
    }

    [Fact]
    public void The_enter_that_leads_to_the_next_field_does_not_submit_that_too()
    {
        InputField next = Control<InputField>(0, 100, 80, 20);
        _field.Submitted.Add(_ => next.BeginEditing());

        // The leading ";" gives the new field a Step before any input. The rest shares one frame,
        // in which b must already reach the next field.
        Play("; type a, key Enter, type b");

        Assert.Equal(("a", "b", true), (_field.Content, next.Content, next.IsEditing));
    }

    [Fact]
    public void A_password_is_neither_shown_nor_copied()
    {
        _field.Kind = InputKind.Password;
        // A known value shows that neither copy nor cut wrote to the clipboard.
        App.Clipboard = "before";

        Play("type abc, key Ctrl+A, key Ctrl+C, key Ctrl+X");

        Assert.Equal(("abc", "•••", "before"), (_field.Content, _field.Label!.Content, App.Clipboard));
    }

    [Fact]
    public void A_text_is_hidden_or_shown_as_soon_as_the_kind_says_so()
    {
        Play("type abc, key Escape");

        _field.Kind = InputKind.Password;
        Step();
        Assert.Equal("•••", _field.Label!.Content);

        _field.Kind = InputKind.Any;
        Step();
        Assert.Equal("abc", _field.Label.Content);
    }

    [Theory]
    [InlineData("key Enter", "edited a, ended a, submitted a")]
    [InlineData("compose b; click 400 400", "edited a, ended a")]
    public void Signals_come_once_and_typing_ends_with_the_edit(string ending, string expected)
    {
        List<string> signals = [];
        _field.Edited.Add(text => signals.Add($"edited {text}"));
        _field.EditEnded.Add(text => signals.Add($"ended {text}"));
        _field.Submitted.Add(text => signals.Add($"submitted {text}"));

        Play($"type a, key Left; {ending}");
        // Writing the same text from code must not signal another edit.
        _field.Content = "a";

        Assert.Equal(expected, string.Join(", ", signals));
        Assert.False(TextInput.IsActive);
        Assert.Equal(("a", 0), (_field.Label!.Content, _field.Label.Transform.ChildCount));
    }
}
