/*
 * Gives its rectangle one uniform scale worked out from the screen's aspect ratio, reports it to
 * the callback and copies it to the listed followers. This happens on the first frame and again
 * whenever the base class sees a changed resolution. Registering a callback does not replay a
 * scale already set, so it must be in place before the first frame to hear of that one.
 */
using System.Numerics;
using Engine.Scene;

/// <summary>Scales a background of fixed size up until it covers the screen.</summary>
public sealed class FullScreenScaler : ScreenFollower
{
    /// <summary>Objects that take the same scale.</summary>
    public SceneObject?[]? effectedScaleObjs;

    private Action<float>? OnScaleSetComplete;

    public float Scale { get; set; } = 1;

    public override void FirstFrame() => Adaptive();

    public override void Destroying() => effectedScaleObjs = null;

    /// <summary>Replaces the earlier callback.</summary>
    public void AddScaleSetCallBack(Action<float>? callBack) => OnScaleSetComplete = callBack;

    public void Adaptive()
    {
        if (Transform is not RectTransform area)
            return;

        float screen = Aspect.OfScreen, own = Aspect.Of(area.SizeDelta);
        if (screen < Aspect.Reference)
            Scale = Aspect.Reference / screen;
        else if (screen > own && own > 0)
            Scale = screen / own;

        area.LocalScale = new Vector3(Scale);
        OnScaleSetComplete?.Invoke(Scale);
        foreach (SceneObject? follower in effectedScaleObjs ?? [])
        {
            if (follower != null)
                follower.Transform.LocalScale = area.LocalScale;
        }
    }

    private protected override void FollowScreen()
    {
        // Adaptive leaves Scale alone when neither of its cases applies, so without this reset the
        // factor of the previous window size would stay.
        Scale = 1;
        Adaptive();
    }
}
