using Engine.Scene;
using Engine.Text;
using Engine.UI;

/// <summary>Gives the label beside it the current language's font of a name. Without one the label keeps its font.</summary>
public sealed class LocalizationFont : LocalizedComponent
{
    public string _fontName = "";

    private Font? _font;

    public event Action? onLocalFontSetSucc;

    public override void Destroying()
    {
        base.Destroying();
        ReturnBackFont();
    }

    /// <param name="initSucc">Has no effect.</param>
    public void ResetFont(bool initSucc = true)
    {
        if (string.IsNullOrEmpty(_fontName) || this.Get<Text>() is not { } text)
            return;

        // Given back last, so that a font which stays is not read again.
        Font? font = I18NManager.Instance.QueryLocalizedFont(_fontName);
        ReturnBackFont();
        _font = font;
        Settle(font, I18NGameResType.Font, I18NGameResType.SubType_Font_Localized);
        if (font == null)
            return;

        text.Font = font;
        onLocalFontSetSucc?.Invoke();
    }

    protected override void Localize() => ResetFont();

    private void ReturnBackFont()
    {
        I18NManager.Instance.ReturnBackRes(_font);
        _font = null;
    }
}
