using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>The game's scrolling tips: up to three texts that pop in, move up and fade out.</summary>
public sealed class CommonScrollingTips : UIScrollingTips
{
    /// <summary>
    /// Carries a <see cref="CommonScrollingTipsItem"/> and a canvas group; without the group an item stays until pushed out.
    /// </summary>
    [Authored]
    internal SceneObject _itemTemplate = null!;

    [Authored]
    internal float _moveUpTime = 0.2f, _hideTime = 0.5f, _showDelayTime = 0.02f, _showTime = 0.15f;

    public override void Created() => Initialize(itemMaxCount: 3, _itemTemplate, itemLiveTime: 2.5f, itemLineHeiht: 42);

    protected override void InitializeItem(SceneObject itemObj, object? tipsParam) =>
        itemObj.Get<CommonScrollingTipsItem>()?.SetMessageText(tipsParam as string);

    protected override void DisplayNewItem(UIScrollingTipsItem item)
    {
        Transform place = item.ItemInstance!.Transform;
        Vector3 fullSize = place.LocalScale;
        place.LocalScale = new Vector3(0.1f, 0.1f, 1);
        item.AddTween(place.TweenScale(fullSize, _showTime).Delay(_showDelayTime));
        place.Get<CanvasGroup>()?.Alpha = 0;
        Fade(item, 1, _showTime)?.Delay(_showDelayTime);
    }

    protected override void DisplayItemMoveUp(
        UIScrollingTipsItem item, bool shouldDisappear, float destanation, Action<UIScrollingTipsItem>? onDisappearComplete)
    {
        Tween move = item.ItemInstance!.Transform.TweenLocalPosition(new Vector3(0, destanation, 0), _moveUpTime);
        item.AddTween(move);
        if (!shouldDisappear)
            return;

        Fade(item, 0, _moveUpTime / 2);
        move.OnComplete(() => onDisappearComplete?.Invoke(item));
    }

    protected override void HideItemOnTimeOut(UIScrollingTipsItem item, Action<UIScrollingTipsItem>? onDisappearComplete) =>
        Fade(item, 0, _hideTime)?.OnComplete(() => onDisappearComplete?.Invoke(item));

    /// <summary>Takes the place of any fade that the item is in.</summary>
    private static Tween? Fade(UIScrollingTipsItem item, float alpha, float seconds)
    {
        if (item.ItemInstance?.Get<CanvasGroup>() is not { } group)
            return null;

        Tween.KillAllOn(group);
        Tween fade = group.TweenAlpha(alpha, seconds);
        item.AddTween(fade);
        return fade;
    }
}
