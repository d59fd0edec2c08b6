using System.Collections;
using Engine.Assets;
using Engine.Audio;
using Engine.Scene;
using Protocol;

/// <summary>One loaded skill package. It serves the package's effect templates and sounds; whoever gets a request releases it.</summary>
public sealed class BattleRecordPlayerSkillRuntimeItem
{
    private BattleRecordPlayerSkillConf? _skillConf = new();
    private uint _skillId;
    private GameAssetRequest? _assetRequest;
    private TextFile? _textAsset;

    // Tells a load that has been overtaken, by another or by Dispose, from the current one.
    private int _load;

    /// <summary>Empty while nothing is loaded; null after <see cref="Dispose"/>.</summary>
    public BattleRecordPlayerSkillConf? SkillConf => _skillConf;

    internal IEnumerable<string> TemplatePaths => _skillConf?.ResourceDic.Values.Select(PathOf) ?? [];

    internal IEnumerable<string> SoundPaths => (_skillConf?.TimelineActionDefList ?? [])
        .Where(action => !string.IsNullOrEmpty(action.PlayAudioClipName)).Select(action => PathOfSound(action.PlayAudioClipName!));

    /// <summary>A package that is missing or damaged leaves the model as it was, and the action is not called.</summary>
    /// <param name="skillId">The id of the package, not that of a skill.</param>
    public IEnumerator LoadSkill(uint skillId, Action? onComplete = null)
    {
        _skillId = skillId;
        _load++;
        int load = _load;
        ReleaseFile();
        yield return ObjectUtils.LoadTemplate_TextAsset($"skills/{skillId}/_package.pbc.bytes", Arrived, false)?.WaitForComplete();

        if (load == _load && _textAsset != null && TryRead(_textAsset))
            onComplete?.Invoke();

        void Arrived(GameAssetRequest request, TextFile? file)
        {
            if (load == _load)
                OnSkillLoadComplete(request, file);
            else
                request.Unload();
        }
    }

    public void OnSkillLoadComplete(GameAssetRequest request, TextFile? textAsset)
    {
        _assetRequest = request;
        _textAsset = textAsset;
    }

    /// <summary>Loads a template, and makes no copy of it. Without that template the callback is not called.</summary>
    public void InstantiateRuntimeSceneObjectRes(string? resId, Action<GameAssetRequest, SceneObject> onComplete)
    {
        if (_skillConf?.GetResourceDef(resId) is { } resource)
            ObjectUtils.LoadGameAssetsTemplate(PathOf(resource), UnlessMissing(onComplete), true);
    }

    /// <summary>Without that clip the callback is not called; with one that is loaded, it is called in the first step.</summary>
    public IEnumerator LoadAudio(string audioName, Action<GameAssetRequest, SoundClip> onComplete, bool disposeActionClosure)
    {
        string path = PathOfSound(audioName);
        if (GameAssets.TakeIfLoaded(path) is { } loaded)
            UnlessMissing(onComplete)(loaded, loaded.asset as SoundClip);
        else
            yield return ObjectUtils.LoadAudioRes(path, UnlessMissing(onComplete), disposeActionClosure)?.WaitForComplete();
    }

    /// <summary>The item may load again afterwards.</summary>
    public void Dispose()
    {
        _load++;
        ReleaseFile();
        _skillConf?.Dispose();
        _skillConf = null;
    }

    private static Action<GameAssetRequest, T?> UnlessMissing<T>(Action<GameAssetRequest, T> onComplete) where T : class =>
        (request, asset) =>
        {
            if (asset is null)
                request.Unload();
            else
                onComplete(request, asset);
        };

    private string PathOf(BattleRecordPlayerSkillConf.ResourceDef resource) => $"Skills/{_skillId}/{resource.Path}";

    private string PathOfSound(string name) => $"skills/{_skillId}/EngineParticel/{name}";

    private bool TryRead(TextFile file)
    {
        try
        {
            _skillConf ??= new BattleRecordPlayerSkillConf();
            _skillConf.ParseFromPb(file.Bytes);
            return true;
        }
        catch (WireFormatException damage)
        {
            Debug.LogError($"The skill package {_skillId} is damaged: {damage.Message}");
            return false;
        }
    }

    private void ReleaseFile()
    {
        _assetRequest?.Unload();
        _assetRequest = null;
        _textAsset = null;
    }
}
