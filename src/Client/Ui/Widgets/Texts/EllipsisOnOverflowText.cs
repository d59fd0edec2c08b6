using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Shows as much of a text as fits a width in the text component beside it, and an ellipsis for the rest.</summary>
public sealed class EllipsisOnOverflowText : Component
{
    private const int CoarseCut = 128;

    private Text? _textTarget;
    private string? _sourceText;

    [Authored("_ellipsisText")]
    public string Ellipsis { get; set; } = "..";

    /// <summary>In local units. With none at creation, it follows the width of the rectangle.</summary>
    [Authored("_maxWidth")]
    public float MaxWidth { get; set; }

    public bool DetectSizeAutomatically { get; set; }

    /// <summary>The full text.</summary>
    public string? text
    {
        get => _sourceText;
        set
        {
            _sourceText = value;
            CheckAndSetText(value);
        }
    }

    public override void Created()
    {
        _textTarget = this.Get<Text>();
        DetectSizeAutomatically |= _textTarget != null && MaxWidth <= 0;
        if (DetectSizeAutomatically)
            SizeChanged();
        else
            UpdateText();
    }

    public override void SizeChanged()
    {
        if (!DetectSizeAutomatically || _textTarget == null)
            return;
        MaxWidth = _textTarget.RectTransform.Size.X;
        UpdateText();
    }

    /// <summary>Fits the full text again, if one was given.</summary>
    public void UpdateText()
    {
        if (_sourceText != null)
            CheckAndSetText(_sourceText);
    }

    public void CheckAndSetText(string? source)
    {
        if (_textTarget != null)
            _textTarget.Content = Fit(source ?? "", _textTarget);
    }

    private string Fit(string source, Text target)
    {
        if (WidthOf(source) <= MaxWidth)
            return source;

        int length = source.Length;
        while (length >= CoarseCut && WidthOf(Cut(length - CoarseCut)) >= MaxWidth)
            length -= CoarseCut;
        while (--length >= 0)
        {
            if (!char.IsLowSurrogate(source[length]) && Cut(length) is var cut && WidthOf(cut) <= MaxWidth)
                return cut;
        }
        return "";

        string Cut(int kept) => string.Concat(source.AsSpan(0, kept), Ellipsis);

        float WidthOf(string content) => target.LayoutGenerator.PreferredWidth(content, target.FontData);
    }
}
