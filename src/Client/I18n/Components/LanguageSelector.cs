/*
 * Fills a dropdown with the available languages and selects the current one. While the component
 * is enabled, a change of the dropdown reaches OnValueChanged, which maps the index back to the
 * same list.
 */
using Engine.Scene;
using Engine.UI;

/// <summary>The developers' choice of language: stores it and quits, so that the next start is in that language throughout.</summary>
public sealed class LanguageSelector : Component
{
    public Dropdown? languageDrop;

    private static string[] Languages => SupportedLanguages.List ?? SupportedLanguages.DefaultList;

    public override void Created()
    {
        Owner.KeepAcrossScenes();
        languageDrop?.Options = Languages;
        // A current language that isn't listed gives -1.
        languageDrop?.Index = Array.IndexOf(Languages, Language.CurrentLanguage);
    }

    public override void Enabled() => languageDrop?.Changed.Add(OnValueChanged);

    public override void Disabled() => languageDrop?.Changed.Remove(OnValueChanged);

    public void OnValueChanged(int index)
    {
        // An index outside the list, such as -1, gives null, so nothing is stored and the game
        // runs on.
        if (Languages.ElementAtOrDefault(index) is not { } language)
            return;

        Language.CurrentLanguage = language;
        Utils.QuitGame();
    }

    public void OnClose()
    {
        Destroy(Owner);
        GameDebuger.Instance?.CloseLangSelector();
    }
}
