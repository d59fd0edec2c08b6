/*
 * Shows a map item's picture on demand and keeps its canvas groups faded in or out by whether the
 * item is on screen. The owner of the map calls RefreshUI repeatedly, as DragMe does while it
 * moves. The first call that finds the item visible starts the load, and OnLoaded attaches the
 * picture and begins the fade. Later calls only hide the groups or fade them in again.
 */
using System.Numerics;
using Engine;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>An item of the chapter map, named by its number. Its picture is loaded when it first comes into view, and fades in.</summary>
[NeedsRectTransform]
public sealed class UIMapItemFadeInLoad : Component
{
    /// <summary>With the item's number.</summary>
    public const string PicturePath = "LevelPropelMapItem/{0}/Chapter_{0}";

    private const float FadeSeconds = 0.5f;

    private uint itemIndex;
    private RoutineHandle? combineIconLoad;
    private GameAssetRequest? combineIconRequest;
    private CanvasGroup? m_canvasGroup, rewardObjCanvasGroup, knifeObjCanvasGroup;
    private Action<object?>? onRefreshItemAction;

    /// <summary>Whether any of it lies on the screen.</summary>
    public bool IsVisableInCamera
    {
        get
        {
            Rect own = ((RectTransform)Transform).Rect;
            Vector2 first = InViewport(own.Min);
            Vector2 second = InViewport(own.Max);
            // The corners are sorted first, since a flipped item swaps them. Spans that merely
            // overlap 0 to 1 count: X from -0.2 to 0.1 is visible, from 1.1 to 1.3 is not.
            return Vector2.Min(first, second) is { X: <= 1, Y: <= 1 } && Vector2.Max(first, second) is { X: >= 0, Y: >= 0 };
        }
    }

    public override void Created()
    {
        // A name that is not a number gives 0, which then goes into the picture's path.
        itemIndex = uint.TryParse(Name, out uint number) ? number : 0;
        m_canvasGroup = this.GetOrAdd<CanvasGroup>();
    }

    public override void Destroying()
    {
        RoutineProxy.Stop(combineIconLoad);
        combineIconRequest?.Unload();
        combineIconRequest = null;
        onRefreshItemAction = null;
    }

    /// <param name="_onRefreshItemAction">Gets the number and the picture in an array once that has arrived. Null keeps the last.</param>
    public void RefreshUI(Action<object?>? _onRefreshItemAction)
    {
        onRefreshItemAction = _onRefreshItemAction ?? onRefreshItemAction;
        // Until Created has run there is no group to change, but the callback is already kept.
        if (m_canvasGroup == null)
            return;

        // The load's handle is not cleared once it is done, so it also marks the picture as
        // requested and prevents a second load.
        if (!IsVisableInCamera)
            ForEachGroup(Hide);
        else if (combineIconLoad is not null)
            ForEachGroup(FadeIn);
        else
            combineIconLoad = RoutineProxy.Start(ObjectUtils.LoadGameAssetsEnumerator(string.Format(PicturePath, itemIndex), OnLoaded));
    }

    public void SetRewardCanvasGroup(SceneObject obj) => rewardObjCanvasGroup = obj.GetOrAdd<CanvasGroup>();

    public void SetKnifeCanvasGroup(SceneObject obj) => knifeObjCanvasGroup = obj.GetOrAdd<CanvasGroup>();

    private static void Hide(CanvasGroup group)
    {
        // A fade still running would raise the alpha again after it is set to 0.
        Tween.KillAllOn(group);
        group.Alpha = 0;
    }

    // A dragged map refreshes its items in every frame, which must not pile up fades.
    private static void FadeIn(CanvasGroup group)
    {
        if (group.Alpha < 1 && !Tween.AnyOn(group))
            Utils.DOFadeToCanvasGroup(group, 1, FadeSeconds, (int)Ease.Linear, 1, null);
    }

    private void OnLoaded(GameAssetRequest request, SceneObject? picture)
    {
        // Kept even when no picture came, so that Destroying can unload it.
        combineIconRequest = request;
        if (picture != null)
        {
            picture.Transform.SetParent(Transform, keepWorld: false);
            picture.Transform.LocalScale = Vector3.One;
            picture.Transform.LocalPosition = Vector3.Zero;
            onRefreshItemAction?.Invoke(new object[] { itemIndex, picture });
        }

        ForEachGroup(FadeIn);
    }

    private void ForEachGroup(Action<CanvasGroup> change)
    {
        foreach (CanvasGroup? group in (ReadOnlySpan<CanvasGroup?>)[knifeObjCanvasGroup, rewardObjCanvasGroup, m_canvasGroup])
        {
            if (group != null)
                change(group);
        }
    }

    private Vector2 InViewport(Vector2 local)
    {
        Vector3 world = Transform.PointToWorld(local.To3D());
        // Without a camera, world units are taken as pixels: 960 on a screen 1920 wide gives 0.5.
        return this.GetAbove<Canvas>()?.PointerCamera is { } camera
            ? camera.WorldToViewport(world).To2D()
            : world.To2D() / new Vector2(Screen.Width, Screen.Height);
    }
}
