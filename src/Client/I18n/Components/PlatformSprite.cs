/// <summary>Shows the publishing platform's version of a sprite. Only the localisation manager is asked.</summary>
public sealed class PlatformSprite : VariantSprite
{
    public override void SetSprite(string spriteName, bool setNativeSize = true) => SetSpriteFromI18N(spriteName, setNativeSize);

    protected override string GetSpritePath() => GameAssets.PlatformPath;

    protected override string GetSubCategory() => I18NGameResType.SubType_Sprite_Platform;
}
