/*
 * Loads the page's template at the first Show, keeps a single copy of it and from then on only
 * switches that copy on and off. Show and Hide are routines that share visible: both set it before
 * they wait and look at it again afterwards, so the later call wins. Between the two a caller sets
 * progress, and until then the percentage stays hidden.
 */
using System.Collections;
using Engine.Scene;
using Engine.UI;

/// <summary>A page with a figure and a percentage that covers the screen during a long load.</summary>
public sealed class LoadingPage : Component
{
    public const string TemplatePath = "Preload/Common/LoadingPage";

    private SceneObject? loading;
    private GameAssetRequest? request;
    private LoadingAnimation? animation;
    private Text? txtProgress;

    public bool visible { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float progress
    {
        // The cast cuts the fraction off, so 0.999 shows "99%"; a value above 1 shows "100%".
        set => SetProgressText($"{(int)(Math.Clamp(value, 0, 1) * 100)}%");
    }

    public override void Destroying()
    {
        Destroy(loading);
        request?.Unload();
    }

    /// <summary>Ends when the figure has made its entrance.</summary>
    public IEnumerator Show()
    {
        visible = true;
        yield return request ??= GameAssets.LoadAsync<SceneObject>(TemplatePath);

        // It may have been hidden again while its template loaded.
        if (!visible || request.asset is not SceneObject template)
            yield break;

        if (loading == null)
        {
            loading = Copy(template);
            animation = loading.GetBelow<LoadingAnimation>(inactive: true);
            txtProgress = loading.Transform.FindChild("progress")?.Get<Text>();
        }
        // Takes away the percentage that an earlier load may have left.
        ProgressHide();
        loading.Active = true;
        yield return WaitForEntrance();
    }

    public IEnumerator Hide()
    {
        visible = false;
        yield return WaitForEntrance();
        if (visible)
            yield break;

        ObjectUtils.SetSceneObjectActiveStateSafe(false, loading);
        ProgressHide();
    }

    public void ProgressHide() => SetProgressText("");

    private void SetProgressText(string text)
    {
        ObjectUtils.SetTextSafe(txtProgress, text);
        ObjectUtils.SetSceneObjectActiveStateSafe(text != "", txtProgress);
    }

    private IEnumerator WaitForEntrance()
    {
        // Ends at once while there is no copy. A disabled figure cannot block it either, since
        // Disabled clears playing.
        while (animation != null && animation.playing)
            yield return null;
    }
}
