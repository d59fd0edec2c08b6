using Engine.Scene;
using Engine.UI;

/// <summary><see cref="UISpriteHelper"/> for scripts, which may hand in an image that is missing.</summary>
public static class UISpriteUtils
{
    public static void ClearCacheAtlas() => UISpriteHelper.ClearCacheAtlas();

    public static void SetSprite(Image? image, string spriteName)
    {
        if (image != null)
            UISpriteHelper.SetSprite(image, spriteName);
    }

    public static bool SetGray(Image? image, bool isGray) => image != null && UISpriteHelper.SetGray(image, isGray);

    public static bool IsGray(Image? image) => image != null && image.Get<UIImageGray>() is { Gray: true };

    /// <summary>Has no effect; <see cref="UISpriteHelper.PreLoad"/> loads the icons.</summary>
    [ForScripts]
    public static void Preload()
    {
    }
}
