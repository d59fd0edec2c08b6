using System.Globalization;
using Engine;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

// The component: puts the text of its key, a font type and an effect on the label beside it.
public sealed partial class Language
{
    private const string SizeTag = "<size=";

    public string key = "";
    public FontType font;
    public TextEffectType effect;

    /// <summary>The colour of the two custom effects.</summary>
    public Color color = Color.Black;
    public bool wrap;

    private readonly Action<object?> _onFontReloaded;
    private readonly Action _follow;
    private Text? text;

    // The edition in which the label was written last, and the text of its key then. A script may have written another since.
    private int _edition;
    private string _written = "";

    // The label's own line spacing, and what the font type made of it: the factor must not pile up with every refresh.
    private (float Own, float Applied)? _lineSpacing;

    public Language()
    {
        _onFontReloaded = OnFontReloaded;
        _follow = Follow;
    }

    public override void Created()
    {
        RefreshUI();
        EventCenter.AddListener(EventNames.FontReloaded, _onFontReloaded);
        Labels.Add(_follow);
    }

    public override void Destroying()
    {
        key = "";
        text = null;
        EventCenter.RemoveListener(EventNames.FontReloaded, _onFontReloaded);
        Labels.Remove(_follow);
    }

    public void OnFontReloaded(object? args) => RefreshUI();

    public void RefreshUI()
    {
        Initialize();
        _edition = Edition;
        text = this.Get<Text>();
        SetFont(font);
        SetEffectType(effect);
        key = key?.Trim() ?? "";
        if (text == null || (key == "" && !wrap))
            return;

        // A label that may overflow would never shrink to fit.
        if (!text.BestFit)
        {
            text.HorizontalOverflow = wrap ? HorizontalOverflow.Wrap : HorizontalOverflow.Overflow;
            text.VerticalOverflow = VerticalOverflow.Overflow;
        }
        if (key != "")
            Write(GetText(key));
    }

    public void SetFont(FontType type)
    {
        font = type;
        if (text == null || _fontSettings.ElementAtOrDefault((int)type) is not { } setting)
            return;

        float own = _lineSpacing is { } before && before.Applied == text.LineSpacing ? before.Own : text.LineSpacing;
        float applied = own * setting.LineSpacingRate;
        _lineSpacing = (own, applied);
        text.LineSpacing = applied;
        if (fonts.ElementAtOrDefault((int)type) is var face && face != null)
            text.Font = face;
        text.Style = setting.Style switch
        {
            FontSytleType.AlwaysNormal => FontStyle.Normal,
            FontSytleType.AlwaysBlod => FontStyle.Bold,
            _ => text.Style,
        };
    }

    public void SetEffectType(TextEffectType type)
    {
        effect = type;
        if (text == null || type == TextEffectType.None)
            return;

        bool isShadow = type <= TextEffectType.ShadowCustom;
        OffsetEffect drawn = isShadow ? this.GetOrAdd<ShadowEffect>() : this.GetOrAdd<OutlineEffect>();
        drawn.Color = type is TextEffectType.ShadowCustom or TextEffectType.OutlineCustom ? color : effectMap.GetValueOrDefault(type);
        drawn.Distance = isShadow
            ? GetShadowDistance(text.Size)
            : GetOutlineDistance(text.Size, _fontSettings.ElementAtOrDefault((int)font)?.OutlineRate ?? 1);
    }

    private void Follow()
    {
        if (_edition != Edition)
        {
            RefreshUI();
            return;
        }

        text = this.Get<Text>();
        if (text == null || string.IsNullOrWhiteSpace(key))
            return;

        string content = GetText(key.Trim());
        if (content != _written)
            Write(content);
    }

    private void Write(string content)
    {
        _written = content;
        text!.Size = SizeAround(content) ?? text.Size;
        text.Content = content;
    }

    /// <summary>The number of a size tag that encloses the whole text.</summary>
    private static int? SizeAround(string content) =>
        content.StartsWith(SizeTag, StringComparison.Ordinal) && content.EndsWith("</size>", StringComparison.Ordinal)
        && int.TryParse(content.AsSpan(SizeTag.Length..content.IndexOf('>')), NumberStyles.None, null, out int size)
            ? size
            : null;
}
