using System.Collections;
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;
using Engine.Tweening;
using Engine.UI;

/// <summary>A tag on a rope that is let down from the top of the screen to a window, swings there, and can be clicked.</summary>
public sealed class HangTagAnchor : Component
{
    private const float Seconds = 0.4f, SwingDegrees = 8;

    [Authored]
    private RectTransform _itemRectTrans = null!;

    private Rect _tagRect, _winRect;
    private Action? _onClickAction;

    /// <summary>Its height is the rope's length. Children: "Tag", a button with an image, and "Rope", an image.</summary>
    [Authored("_template")]
    public SceneObject Template { get; set; } = null!;

    [Authored("_tagSprite")]
    public Sprite? TagSprite { get; set; }

    [Authored("_ropeSprite")]
    public Sprite? RopeSprite { get; set; }

    /// <summary>How much further than the window's top the rope reaches.</summary>
    [Authored("_showOffsetY")]
    public float ShowOffsetY { get; set; }

    private Vector2 PulledUp => new(0, -_tagRect.Height);

    public override void Created()
    {
        // A copy has brought it along.
        if (_itemRectTrans == null)
            _itemRectTrans = (RectTransform)Copy(Template, Transform).Transform;
        if (_itemRectTrans.FindChild("Tag") is RectTransform tag)
        {
            _tagRect = tag.Rect;
            tag.Get<Button>()?.Clicked.Add(() => _onClickAction?.Invoke());
            if (TagSprite != null && tag.Get<Image>() is { } picture)
            {
                picture.Sprite = TagSprite;
                picture.SetNativeSize();
            }
        }

        if (RopeSprite != null)
            _itemRectTrans.FindChild("Rope")?.Get<Image>()?.Sprite = RopeSprite;

        _itemRectTrans.SizeDelta = PulledUp;
    }

    public override void EachFrame() => _itemRectTrans.LocalEulerAngles = new Vector3(0, 0, SwingDegrees * MathF.Sin(2 * GameClock.Now));

    public override void Destroying() => _onClickAction = null;

    public void Init(Rect winRect, Action? onClickTag)
    {
        _winRect = winRect;
        _onClickAction = onClickTag;
    }

    /// <summary>Lets the tag down to a window that stands in the middle of the pop-up layer.</summary>
    public IEnumerator ShowTag(float delay)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);

        Transform.MoveLast();
        _itemRectTrans.LocalRotation = Quaternion.Identity;
        var layer = (RectTransform)(Global.canvas?.Popup ?? this.GetAbove<Canvas>()!).Transform;
        yield return Reel(new Vector2(0, ShowOffsetY + (layer.Rect.Height - _winRect.Height) / 2), Ease.OutBack);
    }

    public IEnumerator HideTag()
    {
        yield return Reel(PulledUp, Ease.InBack);
    }

    private Tween Reel(Vector2 size, Ease ease)
    {
        Tween.KillAllOn(_itemRectTrans);
        return _itemRectTrans.TweenSizeDelta(size, Seconds).Ease(ease);
    }
}
