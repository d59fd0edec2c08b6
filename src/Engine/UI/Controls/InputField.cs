using Engine.Input;
using Engine.Time;

namespace Engine.UI;

/// <summary>
/// A text that the user edits while the field is selected: with caret, selection, clipboard and the system's input method.
/// Its label shows as much as fits around the caret, and never reads mark-up.
/// </summary>
public partial class InputField : Selectable, IDrag
{
    private const double BlinkSeconds = 1.06;

    private readonly EditBuffer _buffer = new();
    private readonly FieldView _view = new();
    private FieldMarks? _marks;
    private double _touchedAt;
    private bool _isStale = true;
    private (string Text, int Caret) _composition = ("", 0);

    /// <summary>Setting another text raises <see cref="Edited"/>. Length limit and kind bind only the user.</summary>
    public string Content
    {
        get => _buffer.Text;
        set
        {
            string before = _buffer.Text;
            SetSilently(value);
            if (_buffer.Text != before)
                Edited.Invoke(_buffer.Text);
        }
    }

    [Authored]
    public Text? Label { get; set => ShowWith(ref field, value); }

    /// <summary>Shown while the field is empty.</summary>
    [Authored]
    public Graphic? Placeholder { get; set => ShowWith(ref field, value); }

    [Authored]
    public InputKind Kind { get; set => ShowWith(ref field, value); }

    /// <summary>In UTF-16 units; 0 sets no limit.</summary>
    [Authored]
    public int CharacterLimit { get; set; }

    /// <summary>Whether the text wraps and Enter begins a new line instead of ending the edit.</summary>
    [Authored]
    public bool MultiLine { get; set => ShowWith(ref field, value); }

    [Authored]
    public Color SelectionColor { get; set; } = new(0.55f, 0.75f, 1, 0.35f);

    [Authored]
    public Signal<string> Edited { get; } = new();

    /// <summary>Raised however the edit ends: by Enter, by Escape, by a press elsewhere.</summary>
    [Authored]
    public Signal<string> EditEnded { get; } = new();

    /// <summary>Raised after <see cref="EditEnded"/> when it was Enter.</summary>
    [Authored]
    public Signal<string> Submitted { get; } = new();

    public bool IsEditing { get; private set; }

    public int Caret => _buffer.Caret;

    /// <summary>The selection's other end; the same as <see cref="Caret"/> without one.</summary>
    public int SelectionAnchor => _buffer.Anchor;

    [Authored("Content")]
    private string SavedContent
    {
        get => _buffer.Text;
        set => _buffer.Reset(value ?? "");
    }

    public override void Enabled()
    {
        base.Enabled();
        _isStale = true;
    }

    public override void EachFrame()
    {
        while (IsEditing && TextInput.Take() is { } stroke)
            Take(stroke);
    }

    public override void LateFrame()
    {
        (string, int) composition = IsEditing ? (TextInput.Composition, TextInput.CompositionCaret) : ("", 0);
        if (composition != _composition)
        {
            _composition = composition;
            Touch();
        }
        Show();
        if (_marks is not null)
        {
            _marks.ShowsCaret = (GameClock.RealNow - _touchedAt) % BlinkSeconds < BlinkSeconds / 2;
            TextInput.SetArea(_marks.CaretOnScreen());
        }
    }

    public override void SizeChanged()
    {
        _isStale = true;
        Show();
    }

    public void BeginEditing() => Selected = IsUsable ? this : Selected;

    public void EndEditing() => Deselect();

    public void SetSilently(string? text)
    {
        if ((text ?? "") == _buffer.Text)
            return;
        _buffer.Reset(text ?? "");
        Touch();
    }

    public void Select(int anchor, int caret)
    {
        _buffer.Select(anchor, caret);
        Touch();
    }

    public override void PointerDown(PointerEvent pointer)
    {
        base.PointerDown(pointer);
        if (!IsEditing || IndexAt(pointer) is not { } index)
            return;

        if (pointer.ClickCount > 2 || (pointer.ClickCount == 2 && Kind == InputKind.Password))
            _buffer.Select(0, Content.Length);
        else if (pointer.ClickCount == 2)
            _buffer.SelectWordAt(index);
        else
            _buffer.MoveTo(index, Keys.Modifiers.HasFlag(KeyModifiers.Shift));
        Touch();
    }

    public virtual void Drag(PointerEvent pointer)
    {
        if (IsEditing && IndexAt(pointer) is { } index)
            Select(_buffer.Anchor, index);
    }

    protected override void SelectionChanged(bool isSelected)
    {
        IsEditing = isSelected;
        Touch();
        if (isSelected)
        {
            TextInput.Begin(secret: Kind == InputKind.Password);
            _marks = Missing(Label) ? null : FieldMarks.Over(Label);
            return;
        }

        TextInput.End();
        Destroy(_marks?.Owner);
        _marks?.IsEnabled = false;
        _marks = null;
        _buffer.MoveTo(Content.Length, selects: false);
        EditEnded.Invoke(Content);
    }

    private int? IndexAt(PointerEvent pointer) =>
        !Missing(Label) && _composition.Text.Length == 0
        && Label.RectTransform.TryScreenToLocal(pointer.Position, pointer.PressCamera, out var point)
            ? _view.IndexAt(point)
            : null;

    /// <summary>Stores a setting by which the content is shown.</summary>
    private void ShowWith<T>(ref T setting, T value)
    {
        setting = value;
        _isStale = true;
    }

    private void Touch()
    {
        _touchedAt = GameClock.RealNow;
        _isStale = true;
    }

    private void Show()
    {
        if (!_isStale || Missing(Label))
            return;

        _isStale = false;
        bool composes = _composition.Text.Length > 0;
        string text = composes ? string.Concat(Content.AsSpan(0, _buffer.Start), _composition.Text, Content.AsSpan(_buffer.End)) : Content;
        int caret = composes ? _buffer.Start + _composition.Caret : Caret;
        _view.Show(Label, Kind == InputKind.Password ? new string('•', text.Length) : text, IsEditing ? caret : 0, MultiLine);
        Placeholder?.IsEnabled = text.Length == 0;
        if (_marks is null)
            return;

        _marks.Reset(_view.CaretAt(caret), Label.Color);
        if (composes)
            _view.Cover(_buffer.Start, _buffer.Start + _composition.Text.Length, area => _marks.Add(area with { Height = 1.5f }, Label.Color));
        else
            _view.Cover(_buffer.Start, _buffer.End, area => _marks.Add(area, SelectionColor));
    }
}
