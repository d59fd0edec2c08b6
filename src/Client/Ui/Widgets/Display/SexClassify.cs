using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Shows the sprite that belongs to a sex code.</summary>
public sealed class SexClassify : Component
{
    public Sprite?[] sp = [];
    public Image? img;

    /// <summary>A code without a sprite changes nothing.</summary>
    public void SetSex(int sex)
    {
        if (img == null || sex < 0 || sex >= sp.Length)
            return;

        img.Sprite = sp[sex];
        img.SetNativeSize();
    }

    /// <summary>The names of the two.</summary>
    [ForScripts]
    public static class SexName
    {
        public const string Male = "Male";
        public const string Female = "Female";
    }
}
