using Engine.Scene;
using Engine.UI;

/// <summary>For graphics that keep a reference to the mask that clips them.</summary>
public static class OGHelper
{
    /// <summary>Has the graphic's clipping found anew, and answers its nearest live clip mask in <paramref name="parentMask"/>.</summary>
    public static void UpdateClipParentOpt(Graphic graphic, ref ClipMask? parentMask)
    {
        graphic.Register();
        parentMask = null;
        Transform? above = graphic is { Maskable: true, IsLive: true } ? graphic.Transform : null;
        while (parentMask is null && above is not null)
        {
            above = Graphic.MaskedParent(above);
            parentMask = above?.Get<ClipMask>() is { IsLive: true } mask ? mask : null;
        }
    }
}
