using System.Collections;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Feeds its image from a table: the sprite under its key, and whether it shows under that key with "_display".</summary>
public sealed class UIImageManager : Component
{
    public string attr = "";

    /// <summary>Whether the sprite is scaled to the image; else the image takes the sprite's size.</summary>
    public bool scale;

    public void updateData(IDictionary table)
    {
        if (this.Get<Image>() is not { } image)
            return;
        if (table[attr + "_display"] is bool shown)
            image.IsEnabled = shown;
        if (!table.Contains(attr))
            return;

        image.Sprite = table[attr] as Sprite;
        if (image.Sprite != null && !scale)
            image.RectTransform.SizeDelta = image.Sprite.Rect.Size;
    }
}
