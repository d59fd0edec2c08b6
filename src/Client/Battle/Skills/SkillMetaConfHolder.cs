using System.Collections;
using Engine.Assets;
using Pbdef;
using Protocol;

/// <summary>How long each skill package plays, so that the length of a battle can be guessed before any package is loaded.</summary>
public sealed class SkillMetaConfHolder : Singleton<SkillMetaConfHolder>
{
    public const string FilePath = "Preload/SkillMeta/Skills.bytes";

    /// <summary>Frames of a package that the file does not list.</summary>
    public uint DEFAULT_SKILL_DURATION_TIME = 150;

    private readonly Dictionary<uint, SkillConfMetaItem> _metaConfCache = [];
    private bool _initialized;

    /// <summary>Reads the file, unless that has succeeded before.</summary>
    public IEnumerator Initialize()
    {
        if (!_initialized)
            yield return Load(read => _initialized |= read);
    }

    /// <summary>Reads the file in any case.</summary>
    public IEnumerator InitializeContinue() => Load(null);

    /// <summary>In frames; 0 for a skill without a package.</summary>
    public uint GetSkillDurationTime(uint skillId) => SkillPackageCache.PackageIdOf(skillId) is { } packageId
        ? _metaConfCache.GetValueOrDefault(packageId)?.DurationTime ?? DEFAULT_SKILL_DURATION_TIME
        : 0;

    /// <param name="skillId">The id of the package, not that of a skill.</param>
    public uint GetSkillFileSize(uint skillId) => _metaConfCache.GetValueOrDefault(skillId)?.FileSize ?? 0;

    private IEnumerator Load(Action<bool>? done) => GameAssets.Fetch<TextFile>(FilePath, request =>
    {
        bool read = request.asset is TextFile file && Read(file.Bytes);
        request.Unload();
        done?.Invoke(read);
    });

    private bool Read(byte[] bytes)
    {
        try
        {
            foreach (SkillConfMetaItem item in SkillConfMetaItemAry.Parser.ParseFrom(bytes).Ary)
                _metaConfCache[item.SkillId] = item;
            return true;
        }
        catch (WireFormatException damage)
        {
            Debug.LogError($"{FilePath} is damaged: {damage.Message}");
            return false;
        }
    }
}
