/// <summary>The hosts of the app stores: the section "stores" of the settings file.</summary>
internal sealed class StoreSettings
{
    public static StoreSettings Current => SettingsFile.Section<StoreSettings>("stores");

    public string IPhoneHost { get; set; } = "";

    public string AndroidHost { get; set; } = "";
}
