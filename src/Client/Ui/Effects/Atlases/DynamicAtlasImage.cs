/*
 * Holds the names of the wanted sprite and asks DynamicAtlasImageManager for it, while ResetSprite
 * puts a sprite into the image. A change of sprite runs through ReturnBack, which gives up the old
 * one and raises Version, and then Request, which blanks the image, asks and starts the fade.
 * Names given before Created are only stored, and Created sends the request.
 */
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Shows one sprite of a runtime atlas in the image beside it, which is clear until the sprite is there, and fades in.</summary>
public sealed class DynamicAtlasImage : Component, IDynamicAtlasSprite
{
    private const float FadeSeconds = 0.35f;
    private const int NoFadeFlag = 1;

    [Authored]
    private CircleImage? _circleImage;

    [Authored]
    private Image? _image;

    private string? _bundleName;
    private string? _spriteName;
    private IImageSpriteChangeTrigger[] _imageSpriteChangeTriggers = [];
    private bool _inited;
    private bool _setImageEnable;
    private Tween? _fade;

    [Authored("_emptyImageOnAwake")]
    public bool StartsEmpty { get; set; } = true;

    /// <summary>The bundle of requests that name none.</summary>
    [Authored("_preDefBundleName")]
    public string DefaultBundle { get; set; } = "Item";

    /// <summary>With bit 0 set, sprites appear without a fade.</summary>
    [Authored("_aniFlag")]
    public int AnimationFlags { get; set; }

    /// <summary>
    /// The image is looked up again when the kept one is gone, and may be null, so callers test it.
    /// </summary>
    public Image? HostImage => _image = _image.OrNull() ?? this.Get<Image>();

    /// <summary>
    /// Marks requests as outdated: one sent with version 1 is dropped by the manager's wait if
    /// ReturnBack has since made it 2.
    /// </summary>
    public int Version { get; private set; }

    public override void Created()
    {
        if (StartsEmpty)
            SetEmptySprite();
        // The triggers are collected and _inited set before Request, which does nothing until
        // then.
        _imageSpriteChangeTriggers = this.GetAll<IImageSpriteChangeTrigger>();
        _inited = true;
        Request();
    }

    public override void Destroying()
    {
        // Comes first, because giving the sprite back needs the names and blanking needs the
        // image.
        ReturnBack();
        _imageSpriteChangeTriggers = [];
        _circleImage = null;
        _image = null;
    }

    public static DynamicAtlasImage? AddComponent(SceneObject? sceneObject) =>
        sceneObject != null ? sceneObject.GetOrAdd<DynamicAtlasImage>() : null;

    public void ResetDynamicSprite(string? spriteName) => ResetDynamicSprite(DefaultBundle, spriteName, true);

    /// <summary>Asks for a sprite, unless it has that one. Before its creation, the request waits for it.</summary>
    public void ResetDynamicSprite(string? bundleName, string? spriteName, bool setImageEnable)
    {
        if (this == null || string.IsNullOrEmpty(bundleName) || string.IsNullOrEmpty(spriteName))
            return;
        if (bundleName != _bundleName || spriteName != _spriteName)
        {
            // The old sprite goes back before the new names are stored, since the manager finds
            // its atlas and cell by the names held here.
            ReturnBack();
            _bundleName = bundleName;
            _spriteName = spriteName;
            _setImageEnable = setImageEnable;
            Request();
        }
        else if (setImageEnable)
        {
            EnableHostImage(true);
        }
    }

    public void ResetDynamicSpriteEnableCircleImage(string? bundleName, string? spriteName, bool setImageEnable)
    {
        // Looked up before the request, which refreshes this image's shader.
        _circleImage = _circleImage != null ? _circleImage : this.Get<CircleImage>();
        ResetDynamicSprite(bundleName, spriteName, setImageEnable);
    }

    /// <summary>Lets the sprite go, so that its cell can be used again.</summary>
    public void ReturnBack()
    {
        if (this == null)
            return;
        // Raised even when no sprite is held.
        Version++;
        if (_spriteName is null)
            return;
        DynamicAtlasImageManager.Existing?.ReturnBackSprite(this);
        Blank();
        // Cleared only after the return, which reads both names.
        _bundleName = _spriteName = null;
    }

    public void ResetSprite(Sprite? sprite)
    {
        if (HostImage is not { } image)
            return;
        // A null sprite becomes the transparent one, so the image shows nothing.
        image.Sprite = sprite != null ? sprite : CommonTransparentTexture.GetTransparentSprite();
        foreach (IImageSpriteChangeTrigger trigger in _imageSpriteChangeTriggers)
            trigger.OnSpriteChanged();
        image.MarkAll();
    }

    public string? GetBundleName() => _bundleName;

    public string? GetSpriteName() => _spriteName;

    public void SetEmptySprite() => HostImage?.Sprite = CommonTransparentTexture.GetTransparentSprite();

    public void EnableHostImage(bool enable) => HostImage?.IsEnabled = enable;

    public void SetImgColor(Color color) => HostImage?.Color = color;

    /// <summary>
    /// Only bit 0 counts: flags 0 and 2 fade, 1 and 3 do not.
    /// </summary>
    public bool ShouldPlayFadeAnimation() => (AnimationFlags & NoFadeFlag) == 0;

    private void Request()
    {
        if (!_inited || _bundleName is null || _spriteName is null)
            return;
        Blank();
        DynamicAtlasImageManager.GetInstance().RetrieveSprite(this, _bundleName, _spriteName, Version);
        // Without _setImageEnable the sprite is still asked for, but the image's switch, its alpha
        // and the circle shader are left alone.
        if (HostImage is not { } image || !_setImageEnable)
            return;

        image.IsEnabled = true;
        if (ShouldPlayFadeAnimation())
        {
            // Alpha starts from 0 so that the tween covers the whole way to 1; it runs from the
            // request on, not from the sprite's arrival.
            image.Color = image.Color.WithAlpha(0);
            _fade = image.TweenAlpha(1, FadeSeconds);
        }
        _circleImage?.RefreshImageShader();
    }

    /// <summary>Its own fade is run to its end, or a next sprite without one would stay half seen.</summary>
    private void Blank()
    {
        // Completing sets alpha to 1 before the other tweens on the image are killed where they
        // stand.
        _fade?.Kill(complete: true);
        if (HostImage is { } image)
            Tween.KillAllOn(image);
        SetEmptySprite();
    }
}
