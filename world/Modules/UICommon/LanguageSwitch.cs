/// <summary>Two plates that show the language in use and change it.</summary>
public sealed class LanguageSwitch
{
    public Toggle chinese = null!;
    public Toggle english = null!;

    public void OnCreate()
    {
        ShowCurrent();
        Offer(chinese, SupportedLanguages.Chinese);
        Offer(english, SupportedLanguages.English);
        Language.Changed += ShowCurrent;
    }

    public void OnDestroyed() => Language.Changed -= ShowCurrent;

    private static void Offer(Toggle plate, string language) => plate.Changed.Add(isOn =>
    {
        if (isOn && language != Language.CurrentLanguage)
            Language.Switch(language);
    });

    private void ShowCurrent() => (Language.CurrentLanguage == SupportedLanguages.English ? english : chinese).IsOn = true;
}
