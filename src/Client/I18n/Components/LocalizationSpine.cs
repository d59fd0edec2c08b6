using Engine.Scene;
using Engine.Skeletons;

/// <summary>Gives the skeleton beside it the current language's data of a name. Without any the skeleton keeps its data.</summary>
public sealed class LocalizationSpine : LocalizedComponent
{
    public string spineName = "";

    private SkeletonData? _skeletonDataAsset;

    // What was last asked for, which a change of language asks for again.
    private string? _asked;

    public SkeletonDrawer? Animation => this.Get<SkeletonDrawer>();

    public SkeletonGraphic? SkeletonGraphicComp => this.Get<SkeletonGraphic>();

    public override void Destroying()
    {
        base.Destroying();
        UnloadSpine();
    }

    /// <param name="setNativeSize">Has no effect.</param>
    public void SetSpine(string spineName, bool setNativeSize = true)
    {
        UnloadSpine();
        _asked = spineName;
        _skeletonDataAsset = I18NManager.Instance.QueryLocalizedSpine($"{spineName}_SkeletonData.asset");
        Settle(_skeletonDataAsset, I18NGameResType.SceneObject, GetSubCategory());
        if (_skeletonDataAsset == null)
            return;

        Animation?.Data = _skeletonDataAsset;
        Animation?.Initialize(overwrite: false);
        SkeletonGraphicComp?.Data = _skeletonDataAsset;
        SkeletonGraphicComp?.Initialize(overwrite: false);
    }

    public string GetSpritePath() => GameAssets.LocalizationPath;

    public string GetSubCategory() => I18NGameResType.SubType_SceneObject_Spine;

    protected override void Localize()
    {
        if ((_asked ?? spineName) is { Length: > 0 } name)
            SetSpine(name);
    }

    private void UnloadSpine()
    {
        I18NManager.Instance.ReturnBackRes(_skeletonDataAsset);
        _skeletonDataAsset = null;
    }
}
