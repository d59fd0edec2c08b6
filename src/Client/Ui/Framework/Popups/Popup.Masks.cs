using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

// What a popup darkens: everything behind it, and the notch above it.
public sealed partial class Popup
{
    private const float MaskSeconds = 0.4f;

    public float MaskAlpha = BlackMask.Alpha;
    public bool showBlackMask;

    private Image? blackMask;
    private RectTransform? _dangerAreaMask;

    private Vector2 ParentSize => (Transform.Parent as RectTransform)?.Size ?? Config.ReferenceResolution;

    // The black mask is a sibling, and would stay on the screen when the popup is deactivated without a hide.
    public override void Enabled() => SetMaskActive(true);

    public override void Disabled() => SetMaskActive(false);

    public void ShowBlackMask(float alpha)
    {
        if (!HasParent())
            return;
        if (Global.assets.blackMask == null)
        {
            Debug.LogError("Global.assets.blackMask is missing");
            return;
        }

        Destroy(blackMask?.Owner);
        blackMask = Copy(Global.assets.blackMask, Transform.Parent).GetOrAdd<Image>();
        RectTransform area = blackMask.RectTransform;
        area.SiblingIndex = Transform.SiblingIndex;
        area.LocalScale = Vector3.One;
        area.LocalPosition = Vector3.Zero;
        area.SizeDelta = ParentSize;
        blackMask.TweenAlpha(alpha, MaskSeconds);
    }

    public void HideBlackMask()
    {
        if (!HasParent() || blackMask == null)
            return;

        Image fading = blackMask;
        blackMask = null;
        Tween.KillAllOn(fading);
        fading.TweenAlpha(0, MaskSeconds).OnComplete(() => Destroy(fading.Owner));
    }

    /// <summary>Puts a black band on the upper edge of a popup that slides in from above, where the screen has a notch.</summary>
    public void CreateDangerAreaMask()
    {
        if (!SafeAreaAdaptiver.HasDangerArea || hideAnchoredPosition.Y <= 0 || _dangerAreaMask != null)
            return;

        Image band = UIUtils.CreatImage("DangerAreaMask", null);
        band.Color = Color.Black;
        RectTransform area = band.RectTransform;
        _dangerAreaMask = area;
        area.SetParent(Transform, keepWorld: false);
        area.AnchorMin = area.AnchorMax = new Vector2(0.5f, 1);
        area.Pivot = new Vector2(0.5f, 0);
        area.SizeDelta = new Vector2(rectTransform.Size.X, SafeAreaAdaptiver.DangerAreaHight_IphoneX);
        area.AnchoredPosition = Vector2.Zero;
    }

    private void SetMaskActive(bool active)
    {
        if (blackMask != null)
            blackMask.Owner.Active = active;
    }

    private bool HasParent()
    {
        if (Transform.Parent == null)
            Debug.LogError("parent == null:" + Name);
        return Transform.Parent != null;
    }
}
