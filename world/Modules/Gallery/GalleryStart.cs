/// <summary>Loads what the game's screens count on, from the package alone, and opens the gallery.</summary>
public sealed class GalleryStart
{
    public const string SceneName = "Gallery";
    public const string FramePath = "Gallery/Frame/Frame";

    /// <param name="page">Empty for the first one.</param>
    public IEnumerator Open(string page)
    {
        Language.Initialize();
        yield return Global.assets.PreLoadAssets();
        yield return SceneLoader.LoadAdded(SceneName);
        yield return UISpriteHelper.PreLoad();
        AudioPlayer.Instance.Preload();

        // The filter lets all pass until its lists have come.
        _ = SystemUtil.filterWord;
        Global.assets.LoadScreenAssets();
        yield return GlobalScrollingTips.Instance.LoadDefaultTips(WinID.UIGlobalScrollingTips);

        EngineObject.Copy(GameAssets.Load<SceneObject>(FramePath)!, Global.canvas!.Scene!.Transform).Get<GalleryFrame>()!.Show(page);
    }
}
