/// <summary>Switches the language, and writes anew the one text that code has put together.</summary>
public sealed class LanguagesDemo : ScriptComponent
{
    public Text Fare = null!;

    public override void OnEnabled()
    {
        Language.Changed += WriteFare;
        WriteFare();
    }

    public override void OnDisabled() => Language.Changed -= WriteFare;

    public void Switch(string language) => Language.Switch(language);

    private void WriteFare() => Fare.Content = string.Format(Language.GetText("Gallery.Fare"), 12);
}
