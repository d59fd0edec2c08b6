/*
 * Walks a battle record on construction, gathers the skills, buffs and heroes in it, and starts
 * routines that load what they will show. Skill packages take two stages: LoadSkill waits for the
 * package, then queues the templates and sounds it lists through Hold. Finished requests arrive in
 * OnLoaded, which keeps them in _held and passes their assets on to Picture.Preload. A caller can
 * poll IsDone, and Dispose stops the routines before it unloads what is held.
 */
using System.Collections;
using Engine;
using Engine.Animation;
using Engine.Audio;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;
using Pbdef;

/// <summary>
/// Loads the packages, effects and sounds that a record will show, has them sent to graphics memory, and holds them until it is
/// disposed. A battle plays without it too, but then stalls at the first use of each.
/// </summary>
public sealed class BattlePreloader : IDisposable
{
    /// <summary>
    /// Grows while loads run, because LoadSkill adds further entries through Hold. A null handle
    /// counts as ended in IsDone.
    /// </summary>
    private readonly List<RoutineHandle?> _loads = [];
    /// <summary>
    /// Owned here: a request stays in this list until Dispose unloads it.
    /// </summary>
    private readonly List<GameAssetRequest> _held = [];
    private readonly List<Sprite> _icons = [];
    /// <summary>
    /// Kept out of _loads, so that IsDone does not wait for the pools; Dispose has to stop it
    /// separately.
    /// </summary>
    private readonly RoutineHandle? _poolFilling = RoutineProxy.Start(BattlePool.Fill());

    /// <summary>All loads begin at once.</summary>
    public BattlePreloader(NormalBattleRecordData record)
    {
        // Flattened once, additional hits included, since the skills, passives and effects below
        // are all drawn from this array.
        NormalBattleSkillStepAction[] actions = [.. record.StepList.SelectMany(step => WithAdditionalHits(step.Action))];
        NormalBattlePassiveSkillTriggerItem[] passives =
            [.. record.PreStartPassiveSkills.Items(), .. actions.SelectMany(action => action.PassiveSkills.Items())];
        NormalBattleInstantActionList?[] effects =
        [
            record.PreStartActions,
            .. actions.Select(action => action.InstantActions),
            .. passives.Select(passive => passive.InstantActions),
        ];

        // Skills may share a package, so they are reduced to one per package id. If two skills map
        // to the same id, the first one met starts the load and the second is skipped.
        IEnumerable<uint> skills = actions.SelectMany(SkillsOf).Concat(passives.Select(passive => passive.SkillId));
        foreach (uint skillId in skills.DistinctBy(SkillPackageCache.PackageIdOf))
            _loads.Add(RoutineProxy.Start(LoadSkill(skillId)));

        BUFF_CONF[] buffs = [.. effects.SelectMany(list => list.AllEffects()).SelectMany(BuffsOf).Distinct()];
        Array.ForEach(buffs, HoldIcon);
        Hold<SceneObject>(buffs.SelectMany(EffectPathsOf).Append(BattleDataSystemUtils.BuffShieldResPath));
        Hold<SceneObject>(HeroEffectPaths(record.GamerA).Concat(HeroEffectPaths(record.GamerB)));
        Hold<Material>([BattleDataSystemUtils.soulStateSpineMatPath, BattleDataSystemUtils.freezeStateSpineMatPath]);
        Picture.Preload(Global.assets.bundleSkillBaoQiAssetTemplate);
    }

    /// <summary>Whether every load has ended, well or not. The pools go on filling meanwhile.</summary>
    public bool IsDone => _loads.TrueForAll(load => load?.IsDone != false);

    /// <summary>Binds the clips and builds the meshes of an object that waits for its cue, so that showing it allocates nothing.</summary>
    public static void Prepare(SceneObject waiting)
    {
        waiting.Get<Animator>()?.Prepare();
        foreach (Graphic graphic in waiting.GetAllBelow<Graphic>(inactive: true))
            graphic.UpdateMesh();
    }

    /// <summary>The packages stay with the <see cref="BattleSkillManager"/>, which the populator empties.</summary>
    public void Dispose()
    {
        // Routines stop before the requests are unloaded, so that a load still under way does not
        // add to _held after it has been emptied.
        RoutineProxy.Stop(_poolFilling);
        _loads.ForEach(RoutineProxy.Stop);
        _held.ForEach(request => request.Unload());
        _loads.Clear();
        _held.Clear();
        _icons.Clear();
    }

    /// <summary>
    /// Recursive, since an additional hit may carry additional hits of its own. The action comes
    /// before its hits, and null gives an empty sequence.
    /// </summary>
    private static IEnumerable<NormalBattleSkillStepAction> WithAdditionalHits(NormalBattleSkillStepAction? action) =>
        action is null ? [] : action.AdditionalHitActions.SelectMany(WithAdditionalHits).Prepend(action);

    /// <summary>
    /// The action's own skill and the counter-attacks of its defenders. A missing counter-attack
    /// becomes 0, and zeros are filtered out at the end.
    /// </summary>
    private static IEnumerable<uint> SkillsOf(NormalBattleSkillStepAction action) =>
        action.Defenders().Select(defender => defender.CounterAttk?.SkillId ?? 0).Prepend(action.SkillId).Where(skillId => skillId != 0);

    /// <summary>
    /// Each state is a packed word whose id has to be unpacked first. Ids without a configuration
    /// yield null, which OfType drops.
    /// </summary>
    private static IEnumerable<BUFF_CONF> BuffsOf(NormalBattleInstantAction effect) =>
        effect.StateList.Select(word => BuffConfigManager.Instance.GetBuffConfById(BuffWord.Unpack(word).Id)).OfType<BUFF_CONF>();

    private static IEnumerable<string> EffectPathsOf(BUFF_CONF buff) => buff.Ani
        .Where(entry => !string.IsNullOrWhiteSpace(entry.Res))
        .Select(entry => StringUtils.Format(BattleDataSystemUtils.BuffResPath, entry.Res));

    /// <summary>
    /// Entries are split at underscores: "12_a_b_c" belongs to warrior 12 and fills the path with
    /// "12", "a_b" and "c". Fewer than three words leave nothing for the middle part, so such
    /// entries are passed over.
    /// </summary>
    private static IEnumerable<string> HeroEffectPaths(NormalBattleGamer? gamer) =>
        from warrior in gamer?.GamerFormation?.WarriorList ?? []
        from entry in BattleDataSystemUtils.HeroEffectEntries
        let words = entry.Split('_')
        where words.Length > 2 && words[0] == $"{warrior.WarriorId}"
        select StringUtils.Format(BattleDataSystemUtils.HeroEffectPath, words[0], string.Join('_', words[1..^1]), words[^1]);

    /// <summary>What is missing is reported by whoever really needs it.</summary>
    private static bool IsListed(string path) =>
        GameAssetRequest.ParsePath(path, out _, out string bundle) && AssetBundleManager.loader.IsListed(bundle);

    /// <summary>
    /// The second stage is queued before this routine ends, so IsDone cannot turn true between the
    /// package and its contents.
    /// </summary>
    private IEnumerator LoadSkill(uint skillId)
    {
        yield return BattleSkillManager.Instance.InitItem(skillId);
        if (SkillPackageCache.PackageIdOf(skillId) is { } id && BattleSkillManager.Instance.GetSkillRunTimeItem(id) is { } package)
        {
            Hold<SceneObject>(package.TemplatePaths);
            Hold<SoundClip>(package.SoundPaths);
        }
    }

    /// <summary>
    /// Duplicates are removed within one call only. A path given in two calls is requested twice,
    /// and each request is held and unloaded by itself.
    /// </summary>
    private void Hold<T>(IEnumerable<string> paths) where T : EngineObject
    {
        foreach (string path in paths.Distinct().Where(IsListed))
            _loads.Add(RoutineProxy.Start(GameAssets.Fetch<T>(path, OnLoaded)));
    }

    private void HoldIcon(BUFF_CONF buff)
    {
        if (Global.assets.bundleBuffAssetBundle?.Load<Sprite>(buff.Icon) is not { } icon)
            return;

        _icons.Add(icon);
        Picture.Preload(icon.Texture);
    }

    private void OnLoaded(GameAssetRequest request)
    {
        _held.Add(request);
        Picture.Preload(request.asset);
    }
}
