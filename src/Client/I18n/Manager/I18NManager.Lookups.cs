/*
 * Turns typed requests for texts, images, sounds and other objects into one generic search over
 * the loaded languages. The named methods only fix the type, the resource type and often the
 * category, and then end in TQuery. TQuery walks the languages that LocalToAsk yields by rank and
 * stops at the first hit. A miss is not always idle: a language whose bundle is not loaded yet
 * starts loading it, so the same request may succeed later.
 */
using Engine.Assets;
using Engine.Audio;
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;
using Engine.Text;
using Res = I18NGameResType;

// Every lookup answers null when nothing is found, and before the initialisation has ended.
public sealed partial class I18NManager
{
    /// <summary>Asks the bundle "type.category" for the key. Give the object back with <see cref="ReturnBackRes"/>.</summary>
    /// <param name="localName">One managed language; without it the managed ones are asked, the newest first, then the default.</param>
    /// <param name="outputLogOnQueryFail">Has no effect.</param>
    public T? TQuery<T>(string key, string type, string? category = null, string? localName = null, bool outputLogOnQueryFail = true)
        where T : class
    {
        // Rank counts up until LocalToAsk answers null, which is the only end of the loop besides
        // a hit. A key missing in the newest language is therefore still found in the default one.
        // An object of another type than T throws instead of passing to the next language.
        for (int rank = 0; LocalToAsk(localName, rank) is { } local; rank++)
        {
            if (local.TQuery(out T? result, key, type, category))
                return result;
        }
        return null;
    }

    /// <summary>Whether a lookup would find the key among the bundles that are loaded.</summary>
    public bool Contains(string key, string type, string? category = null, string? localName = null)
    {
        // Follows the same order as TQuery but starts no load, so it can be false for a key whose
        // bundle has yet to arrive.
        for (int rank = 0; LocalToAsk(localName, rank) is { } local; rank++)
        {
            if (local.Contains(key, type, category))
                return true;
        }
        return false;
    }

    /// <summary>Whether the language that is asked first has such a bundle, which is not loaded yet.</summary>
    internal bool Awaits(string type, string? category) => LocalToAsk(null, rank: 0)?.Awaits(type, category) ?? false;

    public void ReturnBackRes(object? resObj) => I18NRefCounter.Instance.ReturnBackI18NRes(resObj);

    public string? QueryText(string key, string type, string? category = null, string? localName = null) =>
        TQuery<string>(key, type, category, localName, false);

    /// <summary>The texts of the key followed by 0, 1, 2 and so on, up to the first that is missing.</summary>
    public string[]? QueryTextArray(string key, string type, string? category = null, string? localName = null)
    {
        // For the key "tip" with "tip0", "tip1" and "tip3" present, the result holds two texts:
        // "tip2" is missing and ends the search. Without "tip0" the result is null, not an empty
        // array. Each number is looked up on its own, so when no language is named, the texts may
        // come from different languages.
        List<string> texts = [];
        while (QueryText(key + texts.Count, type, category, localName) is { } text)
            texts.Add(text);
        return texts.Count > 0 ? [.. texts] : null;
    }

    public Sprite? QuerySprite(string key, string type, string? category = null, string? localName = null) =>
        TQuery<Sprite>(key, type, category, localName);

    /// <summary>
    /// The flag is passed on only to keep the signature of TQuery; it does not change the result.
    /// </summary>
    public SoundClip? QueryAudio(
        string key, string type, string? category = null, string? localName = null, bool outputLogOnQueryFail = true) =>
        TQuery<SoundClip>(key, type, category, localName, outputLogOnQueryFail);

    public Texture? QueryTexture2D(string key, string type, string? category = null, string? localName = null) =>
        TQuery<Texture>(key, type, category, localName);

    public Font? QueryFont(string key, string type, string? category = null, string? localName = null) =>
        TQuery<Font>(key, type, category, localName);

    public SceneObject? QuerySceneObject(string key, string type, string? category = null, string? localName = null) =>
        TQuery<SceneObject>(key, type, category, localName);

    public SkeletonData? QuerySkeletonDataAsset(string key, string type, string? category = null, string? localName = null) =>
        TQuery<SkeletonData>(key, type, category, localName);

    /// <summary>
    /// The caller receives the bundle object itself here, not something taken out of it.
    /// </summary>
    public Bundle? QueryAssetBundle(string key, string type, string? category = null, string? localName = null) =>
        TQuery<Bundle>(key, type, category, localName);

    /// <summary>
    /// Texts live in the language bundle; a category narrows the request to the bundle
    /// "type.category".
    /// </summary>
    public string? QueryLanguageText(string key, string? category = null, string? localName = null) =>
        QueryText(key, Res.Language, category, localName);

    public string[]? QueryLanguageTextArray(string key, string? category = null, string? localName = null) =>
        QueryTextArray(key, Res.Language, category, localName);

    public string? QueryCdnImageUrl(string key, string? category = null, string? localName = null) =>
        QueryText(key, Res.CdnImageUrl, category, localName);

    public string[]? QueryCdnImageUrlArray(string key, string? category = null, string? localName = null) =>
        QueryTextArray(key, Res.CdnImageUrl, category, localName);

    public string? QueryGeneralConfigUrl(string key, string? category = null, string? localName = null) =>
        QueryText(key, Res.GeneralConfigUrl, category, localName);

    /// <summary>
    /// The table lists a name for each platform, so the platform's folder name is appended to the
    /// key after a dot: key "ui" on a platform with the folder "x" is looked up as "ui.x".
    /// </summary>
    public string? QueryDynamicAssetBundleName(string key, string? category = null, string? localName = null) =>
        QueryText($"{key}.{Utils.GetPlatformFolder()}", Res.AssetBundleTable, category, localName);

    public Sprite? QueryLocalizedSprite(string key, string? localName = null) =>
        QuerySprite(key, Res.Sprite, Res.SubType_Sprite_Localized, localName);

    /// <summary>
    /// Differs from the localised sprite only in the category, and so asks another bundle for the
    /// same key.
    /// </summary>
    public Sprite? QueryLocalizedPlatformSprite(string key, string? localName = null) =>
        QuerySprite(key, Res.Sprite, Res.SubType_Sprite_Platform, localName);

    public Texture? QueryLocalizedTexture2D(string key, string? localName = null) =>
        QueryTexture2D(key, Res.Texture2D, Res.SubType_Texture2D_Localized, localName);

    public Font? QueryLocalizedFont(string key, string? localName = null) =>
        QueryFont(key, Res.Font, Res.SubType_Font_Localized, localName);

    /// <summary>
    /// The general category is asked in the same order of languages as the localised one; the two
    /// fonts differ only in their bundle.
    /// </summary>
    public Font? QueryGeneralFont(string key, string? localName = null) => QueryFont(key, Res.Font, Res.SubType_Font_General, localName);

    public SoundClip? QueryLocalizedAudio(string key, string? localName = null, bool outputLogOnQueryFail = true) =>
        QueryAudio(key, Res.Audio, Res.SubType_Audio_Localized, localName, outputLogOnQueryFail);

    public SceneObject? QueryLocalizedSceneObject(string key, string? localName = null) =>
        QuerySceneObject(key, Res.SceneObject, Res.SubType_SceneObject_Localized, localName);

    /// <summary>
    /// Skeletons are kept under the scene object type with a category of their own, not under a
    /// separate type.
    /// </summary>
    public SkeletonData? QueryLocalizedSpine(string key, string? localName = null) =>
        QuerySkeletonDataAsset(key, Res.SceneObject, Res.SubType_SceneObject_Spine, localName);

    /// <summary>The placeholder stays in the key: bundles list their entries with it.</summary>
    public Bundle? QueryPlatformSpecificAssetBundle(string key, string? localName = null) => QueryAssetBundle(
        $"{I18NUrlProcessor.PlaceHolder_Platform}_{key}", Res.AssetBundle, Res.SubType_AssetBundle_PlatformSpecific, localName);

    /// <summary>The languages in the order of asking, by number, so that looking a text up allocates nothing.</summary>
    private I18NLocal? LocalToAsk(string? localName, int rank)
    {
        // Answering null at rank 0 ends the callers' loops before the first pass, which is why
        // lookups find nothing until the initialisation has ended.
        if (!Initialized)
            return null;
        // A named language is the only candidate, without falling back to another. It must be a
        // managed one; the default language is not found by its name here.
        if (!string.IsNullOrEmpty(localName))
            return rank == 0 ? FindManaged(localName) : null;

        // The list grows at its end, so it is read backwards. With two managed languages, rank 0
        // gives index 1, rank 1 gives index 0, rank 2 gives the default and rank 3 gives null. A
        // missing default gives null at rank 2 and ends the search there.
        int managed = _listManagedLocal.Count;
        return rank < managed ? _listManagedLocal[managed - 1 - rank] : rank == managed ? _defaultLocal : null;
    }
}
