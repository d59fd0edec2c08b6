using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Gives the image beside it a sprite of the localisation manager, or else of the game's assets.</summary>
public abstract class VariantSprite : LocalizedComponent
{
    public string spriteName = "";

    private Sprite? _sprite;
    private bool _loadFromI18N;

    // What was last asked for, which a change of language asks for again.
    private (string Name, bool NativeSize)? _asked;

    private Image? Image => field = field.OrNull() ?? this.Get<Image>();

    public override void Destroying()
    {
        base.Destroying();
        UnloadSprite();
    }

    /// <summary>Without such a sprite the image keeps what it shows.</summary>
    public virtual void SetSprite(string spriteName, bool setNativeSize = true)
    {
        if (!SetSpriteFromI18N(spriteName, setNativeSize))
            Show(GameAssets.Load<Sprite>(GetSpritePath() + spriteName), setNativeSize);
    }

    /// <summary>What stands before the name in the sprite's asset path.</summary>
    protected abstract string GetSpritePath();

    /// <summary>The category of the localisation bundle.</summary>
    protected abstract string GetSubCategory();

    protected override void Localize()
    {
        if ((_asked ?? (spriteName, true)) is ({ Length: > 0 } name, bool nativeSize))
            SetSprite(name, nativeSize);
    }

    /// <summary>Answers whether the localisation manager has the sprite.</summary>
    protected bool SetSpriteFromI18N(string spriteName, bool setNativeSize)
    {
        UnloadSprite();
        _asked = (spriteName, setNativeSize);
        Show(I18NManager.Instance.QuerySprite(spriteName, I18NGameResType.Sprite, GetSubCategory()), setNativeSize);
        _loadFromI18N = _sprite != null;
        Settle(_sprite, I18NGameResType.Sprite, GetSubCategory());
        return _loadFromI18N;
    }

    private void Show(Sprite? sprite, bool setNativeSize)
    {
        _sprite = sprite;
        if (sprite == null || Image == null)
            return;

        Image.Sprite = sprite;
        if (setNativeSize)
            Image.SetNativeSize();
    }

    private void UnloadSprite()
    {
        if (_loadFromI18N)
        {
            I18NManager.Instance.ReturnBackRes(_sprite);
        }
        else if (_sprite is not null)
        {
            Image?.Sprite = null;
            GameAssets.Unload(_sprite);
        }
        _sprite = null;
        _loadFromI18N = false;
    }
}
