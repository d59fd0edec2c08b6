/// <summary>The types and categories by which the game names its bundles, as in "Sprite.Localized".</summary>
public static class I18NGameResType
{
    /// <summary>
    /// Constants are compiled into the assemblies that use them, so a changed word reaches those
    /// only when they are rebuilt.
    /// </summary>
    public const string Language = "Language";
    public const string SubType_Language_Special = "Special";
    public const string CdnImageUrl = "CdnImageUrl";
    public const string GeneralConfigUrl = "GeneralConfigUrl";
    public const string AssetBundleTable = "AssetBundleTable";
    /// <summary>
    /// Not interchangeable with I18NResType.Audio, which is "audio": CreateRes compares case and
    /// answers null for this word.
    /// </summary>
    public const string Audio = "Audio";
    /// <summary>
    /// Textures, sprites, fonts and scene objects use the same word, so it tells categories apart
    /// only together with its type: "Audio.Localized", "Sprite.Localized".
    /// </summary>
    public const string SubType_Audio_Localized = "Localized";
    public const string Sprite = "Sprite";
    public const string SubType_Sprite_Localized = "Localized";
    public const string SubType_Sprite_Platform = "Platform";
    public const string Texture2D = "Texture2D";
    public const string SubType_Texture2D_Localized = "Localized";
    public const string Font = "Font";
    public const string SubType_Font_Localized = "Localized";
    public const string SubType_Font_General = "General";
    public const string SceneObject = "SceneObject";
    public const string SubType_SceneObject_Localized = "Localized";
    public const string SubType_SceneObject_Spine = "Spine";
    public const string AssetBundle = "AssetBundle";
    public const string SubType_AssetBundle_PlatformSpecific = "PlatformSpecific";
}
