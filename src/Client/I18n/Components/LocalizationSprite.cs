/// <summary>Shows the current language's version of a sprite. Only the localisation manager is asked.</summary>
public sealed class LocalizationSprite : VariantSprite
{
    public override void SetSprite(string spriteName, bool setNativeSize = true) => SetSpriteFromI18N(spriteName, setNativeSize);

    protected override string GetSpritePath() => GameAssets.LocalizationPath;

    protected override string GetSubCategory() => I18NGameResType.SubType_Sprite_Localized;
}
