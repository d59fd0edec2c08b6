/*
 * Keeps a list of live messages whose objects come from a pool. Initialize has to run before
 * ShowTips, which shows nothing without a pool. Each ShowTips sends the older items up, then
 * fills, activates and animates a new one and starts its timer. An item leaves when that timer
 * ends or when newer ones push it out. Either way the derived class receives RecycleItem and must
 * call it once its animation is over, or the item stays listed and its object never returns to the
 * pool.
 */
using System.Collections;
using Engine.Scene;

/// <summary>A small stack of messages in which a new one pushes the older ones up. How they move is up to the derived class.</summary>
public class UIScrollingTips : Component
{
    // Newest first.
    private readonly List<UIScrollingTipsItem> _showingItemList = [];
    private int _itemMaxCount;
    private float _itemLiveTime;
    private float _itemLineHeiht;
    private SceneObject? _itemTemplete;
    private ObjectPool? _itemObjPool;

    public override void Destroying()
    {
        _showingItemList.ForEach(Stop);
        _showingItemList.Clear();
        _itemObjPool?.Dispose();
        _itemObjPool = null;
    }

    /// <summary>Items appear beside the template, at their parent's origin.</summary>
    public void Initialize(int itemMaxCount, SceneObject itemTemplete, float itemLiveTime, float itemLineHeiht)
    {
        _itemMaxCount = itemMaxCount;
        _itemTemplete = itemTemplete;
        _itemLiveTime = itemLiveTime;
        _itemLineHeiht = itemLineHeiht;
        itemTemplete.Active = false;
        // Items pushed out keep their objects until their animation ends, so more than
        // itemMaxCount can be in use at once; a maximum of 3 gives the pool 6.
        _itemObjPool = new ObjectPool(itemTemplete, 2 * itemMaxCount, autoRecycle: false);
    }

    public void ShowTips(object? tipsParam)
    {
        // Loops over a copy, because a derived class may recycle an item at once and so change the
        // list. With a maximum of 3 and a line height of 42, the items go to 42, 84 and 126, and
        // the third is told to disappear.
        foreach ((int index, UIScrollingTipsItem older) in _showingItemList.ToArray().Index())
            MoveUp(older, index >= _itemMaxCount - 1, _itemLineHeiht * (index + 1));

        if (_itemObjPool?.Retrive() is not { } instance)
            return;

        ObjectUtils.ResetParentAndTransformToRaw(instance, _itemTemplete?.Transform.Parent?.Owner);
        InitializeItem(instance, tipsParam);
        var item = new UIScrollingTipsItem { ItemInstance = instance };
        _showingItemList.Insert(0, item);
        instance.Active = true;
        DisplayNewItem(item);
        item.DelayHideRoutine = RoutineProxy.StartWithoutStop(HideLater(item));
    }

    protected virtual void DisplayNewItem(UIScrollingTipsItem item)
    {
    }

    protected virtual void HideItemOnTimeOut(UIScrollingTipsItem item, Action<UIScrollingTipsItem>? onDisappearComplete)
    {
    }

    protected virtual void DisplayItemMoveUp(
        UIScrollingTipsItem item, bool shouldDisappear, float destanation, Action<UIScrollingTipsItem>? onDisappearComplete)
    {
    }

    protected virtual void InitializeItem(SceneObject itemObj, object? tipsParam)
    {
    }

    /// <summary>Sends the item to that local height.</summary>
    protected virtual void MoveUp(UIScrollingTipsItem item, bool shouldDisappear, float destanation)
    {
        // An item on its way out must not time out as well, which would start a second
        // disappearance.
        if (shouldDisappear)
            StopItemDelayHideRoutine(item);
        DisplayItemMoveUp(item, shouldDisappear, destanation, RecycleItem);
    }

    private static void StopItemDelayHideRoutine(UIScrollingTipsItem item)
    {
        RoutineProxy.Stop(item.DelayHideRoutine);
        item.DelayHideRoutine = null;
    }

    private static void Stop(UIScrollingTipsItem item)
    {
        StopItemDelayHideRoutine(item);
        item.KillAllTween();
    }

    private void RecycleItem(UIScrollingTipsItem item)
    {
        // The timer and tweens must end before the object is pooled, or they would go on to act on
        // the next message that reuses it.
        Stop(item);
        _showingItemList.Remove(item);
        _itemObjPool?.Recycle(item.ItemInstance);
        item.ItemInstance = null;
    }

    private IEnumerator HideLater(UIScrollingTipsItem item)
    {
        yield return Yielders.GetWaitForSeconds(_itemLiveTime);
        // The wait is over, so the handle is dropped and a later stop has no finished routine to
        // act on.
        item.DelayHideRoutine = null;
        HideItemOnTimeOut(item, RecycleItem);
    }
}
