/*
 * Turns the name of a hero's skeleton into an asset path, requests the data, and rebuilds the
 * graphic with it in the callback.
 */
using Engine.Skeletons;
using glib;

/// <summary>Loads skeletons without a template around them.</summary>
public static class SpineHelper
{
    public static string skeletonDataAssetPath = "Heros/{0}/{1}";

    public static SkeletonData? GetSkeletonDataAsset(string path) => GameAssets.Load<SkeletonData>(path);

    public static void GetSkeletonDataAsset(string? path, Action<GameAssetRequest, SkeletonData?>? callBack, bool disposeActionClosure) =>
        ObjectUtils.LoadTemplate_Skeleton(path, callBack, disposeActionClosure);

    /// <summary>Puts a hero's skeleton into the graphic. It stays loaded for good.</summary>
    public static void LoadAssets(SkeletonGraphic? skeleton, string? skeletonDataAssetName, string? skin)
    {
        if (string.IsNullOrEmpty(skeletonDataAssetName))
        {
            Log.Debug("传入加载信息为空！skeletonDataAssetName" + skeletonDataAssetName);
            return;
        }

        // The name fills both places: "a" becomes "Heros/a/aSkeletonData".
        string path = StringUtils.Format(skeletonDataAssetPath, skeletonDataAssetName, skeletonDataAssetName + "SkeletonData");
        GetSkeletonDataAsset(path, Show, disposeActionClosure: false);

        void Show(GameAssetRequest request, SkeletonData? data)
        {
            // The graphic may be gone by the time the data arrives; the request is then unloaded,
            // since nothing will show it.
            if (skeleton == null)
            {
                request.Unload();
                return;
            }

            skeleton.Data = data;
            skeleton.InitialSkin = skin;
            // Rebuilds the graphic, so the data and the skin have to be set before.
            skeleton.Initialize(overwrite: true);
            skeleton.Owner.RepeatEnabled();
        }
    }
}
