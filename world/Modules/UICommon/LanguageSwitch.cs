/// <summary>Two plates that show the language in use and change it.</summary>
public sealed class LanguageSwitch
{
    public Toggle chinese = null!;
    public Toggle english = null!;

    private int _clicksUnderWay;

    public void OnCreate()
    {
        ShowCurrent();
        Offer(chinese, SupportedLanguages.Chinese);
        Offer(english, SupportedLanguages.English);
        Language.Changed += ShowCurrent;
    }

    public void OnDestroyed() => Language.Changed -= ShowCurrent;

    private void Offer(Toggle plate, string language) => plate.Changed.Add(isOn =>
    {
        if (!isOn)
            return;

        // Also to the language in use: another may be on its way.
        _clicksUnderWay++;
        Language.Switch(language, _ =>
        {
            _clicksUnderWay--;
            ShowCurrent();
        });
    });

    /// <summary>Until the last click has been followed its plate stays lit, since a lit one takes no click.</summary>
    private void ShowCurrent()
    {
        if (_clicksUnderWay == 0)
            (Language.CurrentLanguage == SupportedLanguages.English ? english : chinese).SetSilently(true);
    }
}
