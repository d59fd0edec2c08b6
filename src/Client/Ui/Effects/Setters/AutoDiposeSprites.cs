using Engine.Scene;
using Engine.UI;

/// <summary>Takes the sprites from some images when its object is destroyed, and logs each.</summary>
public sealed class AutoDiposeSprites : Component
{
    public Image?[] images = [];

    public override void Destroying()
    {
        foreach (Image? image in images)
        {
            if (image == null)
                continue;
            Debug.Log("images[i].sprite-----置空：" + image.Sprite);
            image.Sprite = null;
        }
    }
}
