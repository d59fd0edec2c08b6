/*
 * Keeps the buffs that a warrior has, keyed by id, and matches icons, states and effects to them.
 * ChangeBuff unpacks each word and hands it to Apply, which adds, renews or removes one buff; a
 * routine then loads the effects of the new ones, one after another. Since time passes between
 * request and arrival, each loaded copy is checked against the dictionary before it is attached,
 * and is otherwise discarded. ClearAllBuffs ends the lot, for instance at death.
 */
using System.Collections;
using Engine.Scene;
using Pbdef;

// Buffs with their icons and effects. An effect may load after its buff has come, by when the buff or the warrior may be gone.
public partial class BattleRecordPlayerWarrior
{
    /// <summary>The index of an effect that is drawn behind the model.</summary>
    private const uint BehindModel = 1;

    private readonly Dictionary<uint, BuffProperty> currentStayBuffs = [];

    public Dictionary<uint, BuffProperty> GetCurrentStayBuffs => currentStayBuffs;

    /// <param name="buffs">Each a packed <see cref="BuffWord"/>; buffs that are not named stay as they are.</param>
    public void ChangeBuff(IReadOnlyCollection<uint>? buffs)
    {
        if (buffs is { Count: > 0 })
        {
            // Collects only buffs that were not there before. One that a later word in the same
            // call removes stays in this list, but LoadEffects skips it.
            List<BuffProperty> arrived = [];
            foreach (uint word in buffs)
                Apply(BuffWord.Unpack(word), arrived);
            if (arrived.Count > 0)
                RoutineProxy.Start(LoadEffects(arrived));

            _testTextName?.Content = string.Concat(currentStayBuffs.Keys.Select(id => $"{id} "));
            EventCenter.Invoke(BattleEvents.BuffsChanged, this);
        }
        // Runs for a null or empty list as well, unlike the event above.
        TellBuffWatchers();
    }

    public void ClearStates() => ClearAllBuffs();

    /// <summary>
    /// Zero layers mean removal. With an id that is already present, 2 layers followed by 3 only
    /// raise the count to 3 and renew the round: no second state, floating text or load.
    /// </summary>
    private void Apply(BuffWord word, List<BuffProperty> arrived)
    {
        ShowIcon(word.Id, word.Layers);
        if (word.Layers == 0)
        {
            if (currentStayBuffs.Remove(word.Id, out BuffProperty gone))
                Undo(gone);
            return;
        }

        bool isNew = !currentStayBuffs.TryGetValue(word.Id, out BuffProperty buff);
        if (isNew)
            buff = new BuffProperty { buffId = word.Id, buffObj = [], isActive = true };
        buff.buffCount = word.Layers;
        buff.updatedRound = BattleRecordPlayerTimelineContext.CurrentRound;
        // The entry in arrived shares its buffObj list with this one, so effects added after
        // loading are found here too.
        currentStayBuffs[word.Id] = buff;
        if (!isNew)
            return;

        // Once per buff, not per renewal: Undo takes back a single state, so a second one added
        // here would outlast the buff.
        CheckBuffAniState(word.Id, isActive: true);
        Floating?.PlayInstantEffect(BuffConfigManager.Instance.GetBuffConfById(word.Id));
        arrived.Add(buff);
    }

    /// <summary>
    /// Leaves the dictionary alone; the caller must take the buff out.
    /// </summary>
    private void Undo(BuffProperty buff)
    {
        foreach (BuffSpineProperty effect in buff.buffObj.Where(effect => effect != null))
            effect.PlaySpineBuffAnimation(BattleDataSystemUtils.BuffDisappearAniName);
        CheckBuffAniState(buff.buffId, isActive: false);
    }

    private void ClearAllBuffs()
    {
        if (currentStayBuffs.Count == 0)
            return;

        // Loops over a copy, because Undo raises events whose listeners could change the
        // dictionary meanwhile.
        foreach (BuffProperty buff in currentStayBuffs.Values.ToArray())
        {
            Undo(buff);
            ShowIcon(buff.buffId, 0);
        }
        currentStayBuffs.Clear();
        currentActivedStates.Clear();
        EventCenter.Invoke(BattleEvents.BuffsChanged, this);
    }

    private void ShowIcon(uint buffId, uint layers)
    {
        if (_buffManager != null)
            _buffManager.ControlBuff(buffId, layers);
    }

    private IEnumerator LoadEffects(List<BuffProperty> buffs)
    {
        foreach (BuffProperty buff in buffs)
        {
            foreach (BuffEffectItem entry in BuffConfigManager.Instance.GetBuffConfById(buff.buffId)?.Ani ?? [])
            {
                // Asked again before each load, as the buff may have ended while the previous one
                // was awaited.
                if (string.IsNullOrWhiteSpace(entry.Res) || !IsStillOn(buff))
                    continue;
                string path = StringUtils.Format(BattleDataSystemUtils.BuffResPath, entry.Res);
                if (CopyEffect(path, (request, copy) => OnEffectLoaded(buff, entry, request, copy)) is { } load)
                    yield return load;
            }
        }
    }

    // The list of effects tells this buff from one of the same id that has come since.
    private bool IsStillOn(BuffProperty buff) =>
        currentStayBuffs.TryGetValue(buff.buffId, out BuffProperty now) && now.buffObj == buff.buffObj;

    private void OnEffectLoaded(BuffProperty buff, BuffEffectItem entry, GameAssetRequest request, SceneObject? copy)
    {
        // A buff can come after death has cleared the others. Removing it here also hides its icon
        // and makes the next check fail, so the copy is discarded.
        if (IsDead && IsStillOn(buff))
            Apply(new BuffWord(buff.buffId, 0), []);

        if (!IsStillOn(buff))
            ObjectUtils.DisposeGameAssetAndObj(request, copy);
        else if (Attach(request, copy, (int)entry.Point, entry.Index == BehindModel) is { } effect)
            buff.buffObj.Add(effect);
    }

    /// <summary>Hangs a lasting effect on the model and starts it. The copy and its request are the effect's, or are discarded.</summary>
    private BuffSpineProperty? Attach(GameAssetRequest request, SceneObject? copy, int pointIndex, bool isBehind)
    {
        if (copy?.Get<BuffSpineProperty>() is not { } effect || GetPointByIndex(pointIndex) is not { } point)
        {
            ObjectUtils.DisposeGameAssetAndObj(request, copy);
            return null;
        }

        if (isBehind && RoleObj != null)
        {
            ObjectUtils.ResetParentAndTransformToRaw(copy, RoleObj);
            // First among the children of RoleObj, so it is drawn behind its siblings; its parent
            // is not the point, hence the separate move there.
            copy.Transform.MoveFirst();
            MoveToPoint(effect, pointIndex, RoleObj.Transform);
        }
        else
        {
            ObjectUtils.ResetParentAndTransformToRaw(copy, point);
        }
        effect.Init(_gamerIndex, request);
        effect.PlaySpineBuffAnimation(BattleDataSystemUtils.BuffAppearAniName);
        return effect;
    }

    /// <summary>
    /// The shield may be null, which the last filter drops along with missing effects.
    /// </summary>
    private IEnumerable<BuffSpineProperty> LastingEffects() => currentStayBuffs.Values
        .Where(buff => buff.isActive).SelectMany(buff => buff.buffObj).Append(currentShield).Where(effect => effect != null)!;

    private void ActiveStayBuffs(bool active)
    {
        foreach (BuffSpineProperty effect in LastingEffects())
            effect.Owner.Active = active;
    }
}
