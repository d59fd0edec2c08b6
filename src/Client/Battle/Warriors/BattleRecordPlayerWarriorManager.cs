/*
 * Copies warriors from one template and enters each in a dictionary by side and place and in a
 * list for drawing. The Add methods check their input and then meet in Create, which places,
 * initialises and enters the copy; SetupRole follows. Every frame the list loses its destroyed
 * warriors, is sorted by height and sets the order of the children. Calls for the whole field,
 * such as time scale or respawn, go through ForAll.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using glib;
using Pbdef;

/// <summary>Makes the warriors of a battle scene, finds them by side and place, and draws the lower of them over the higher.</summary>
public sealed class BattleRecordPlayerWarriorManager : Component
{
    public SceneObject? _warriorTemplate;
    public Transform? _containerWarriors;

    /// <summary>Whether the timeline may move warriors.</summary>
    public bool IsActive;
    public bool IsGuildBossFight;

    /// <summary>
    /// An entry outlives its destroyed warrior until the same key is filled again or ResetAll runs,
    /// so reads go through GetWarriorByDict.
    /// </summary>
    private readonly Dictionary<uint, BattleRecordPlayerWarrior> _dicWarriors = [];
    /// <summary>
    /// Sorted only by EachFrame; a new warrior stands at the end until then.
    /// </summary>
    private readonly List<BattleRecordPlayerWarrior> _listWarriorsCache = [];
    private readonly Comparison<BattleRecordPlayerWarrior> _sortFuncCache;

    /// <summary>
    /// Compares b with a, so heights 100 and 300 sort as 300, 100, and the lower one is drawn last,
    /// on top. The delegate is made once, which spares the sort a new one each frame.
    /// </summary>
    public BattleRecordPlayerWarriorManager() => _sortFuncCache = (a, b) => HeightOf(b).CompareTo(HeightOf(a));

    /// <summary>All its warriors, from the farthest to the nearest.</summary>
    public List<BattleRecordPlayerWarrior> ListWarriorCache => _listWarriorsCache;

    public Transform? ContainerWarriorTrans => _containerWarriors;

    /// <summary>
    /// FindAll makes a new list, so an action that adds or removes warriors does not break the loop
    /// over it.
    /// </summary>
    private IEnumerable<BattleRecordPlayerWarrior> Existing => _listWarriorsCache.FindAll(warrior => warrior != null);

    public override void Created() => ObjectUtils.SetSceneObjectActiveStateSafe(false, _warriorTemplate);

    public override void EachFrame()
    {
        // Must come before the sort, which reads the transform of every warrior left.
        _listWarriorsCache.RemoveAll(static warrior => warrior == null);
        _listWarriorsCache.Sort(_sortFuncCache);
        WarriorStack.Arrange(_listWarriorsCache);
    }

    /// <summary>
    /// The side fills the upper 16 bits: side 1, place 3 gives 65536 + 3 = 65539. Keys stay
    /// distinct only while places are below 65536.
    /// </summary>
    public static uint GetWarriorKey(uint gamerIndex, uint warriorPos) => warriorPos + (gamerIndex << 16);

    /// <summary>A warrior of a record. Null for an unknown hero or without a place.</summary>
    public BattleRecordPlayerWarrior? AddWarrior(
        uint gamerIndex, uint warriorPos, float warriorScale, SceneObject? placeHolder, NormalBattleGamerFormationWarrior? warriorFormation,
        float timeScale, bool playAdditionEffect = false) => placeHolder == null
        ? null
        : AddRecorded(
            new Seat(gamerIndex, warriorPos, _containerWarriors, placeHolder.Transform.LocalPosition),
            warriorScale, warriorFormation, timeScale, playAdditionEffect);

    /// <summary>The same at the origin of a parent of its own.</summary>
    public BattleRecordPlayerWarrior? AddBossWarrior(
        uint gamerIndex, uint warriorPos, float warriorScale, SceneObject? placeHolder, NormalBattleGamerFormationWarrior? warriorFormation,
        Transform? parent, float timeScale, bool playAdditionEffect = false) => placeHolder == null || parent == null
        ? null
        : AddRecorded(
            new Seat(gamerIndex, warriorPos, parent, Vector3.Zero), warriorScale, warriorFormation, timeScale, playAdditionEffect);

    /// <summary>A warrior without a record or bars, in place of the one who stands there.</summary>
    public BattleRecordPlayerWarrior? AddWarrior(
        uint gamerIndex, uint warriorPos, float warriorScale, SceneObject? placeHolder, HERONEW_CONF? heroConfig, uint star, bool notDied,
        int startHp, float timeScale, bool playAdditionEffect = false)
    {
        if (placeHolder == null || heroConfig == null)
            return null;
        if (GetWarrior(gamerIndex, warriorPos) is { } former)
        {
            // Leaves the list at once; its dictionary entry needs no removal, since Create writes
            // the same key.
            _listWarriorsCache.Remove(former);
            Destroy(former.Owner);
        }

        var warrior = Create(new Seat(gamerIndex, warriorPos, _containerWarriors, placeHolder.Transform.LocalPosition), heroConfig, null);
        warrior?.SetupRole(
            heroConfig, gamerIndex == Formation.FoeSide, warriorScale, star, RoleActionAniNames.APPEAR,
            showBlood: false, timeScale, playAdditionEffect);
        // Without a record Init sets no HP, so it is set here, with startHp as both the maximum
        // and the current value.
        warrior?.SetInitHp(startHp, startHp);
        warrior?.SetNotCalcState(notDied);
        return warrior;
    }

    public BattleRecordPlayerWarrior? GetWarrior(uint gamerIndex, uint warriorPos) =>
        GetWarriorByDict(GetWarriorKey(gamerIndex, warriorPos));

    /// <summary>
    /// OrNull turns a destroyed warrior into a real null, which callers need because ?. and "is {
    /// }" test only the reference.
    /// </summary>
    public BattleRecordPlayerWarrior? GetWarriorByDict(uint key) =>
        _dicWarriors.GetValueOrDefault(key).OrNull();

    /// <summary>
    /// Asks only whether a warrior exists, so one that StraightWarrior has made inactive still
    /// counts.
    /// </summary>
    public List<BattleRecordPlayerWarrior> GetWarriorsByIndex(uint gameIndex) =>
        [.. Existing.Where(warrior => warrior.GetGamerIndex() == gameIndex)];

    public BattleRecordPlayerWarrior? GetRandomWarrior(uint gameIndex) =>
        GetWarriorsByIndex(gameIndex) is { Count: > 0 } side ? G.RandomManager.Element(side) : null;

    public void FreezeSpines(bool isFreeze) => ForAll(warrior => warrior.ChangeAniState(isFreeze));

    public void SetTimeScale(float timeScale) => ForAll(warrior => warrior.SetTimeScale(timeScale));

    public void ClearWarriorStates() => ForAll(warrior => warrior.ClearStates());

    public void Respawn() => ForAll(warrior => warrior.Respawn());

    public void BattleCompleteFreezeAll()
    {
        ClearWarriorStates();
        // A scale of 0 also makes each warrior hold its move, so HoldMoves(false) has to follow;
        // in the reverse order they would stop halfway.
        SetTimeScale(0);

        // This is no pause: who was on the way home still gets there.
        HoldMoves(false);
    }

    internal void HoldMoves(bool areHeld) => ForAll(warrior => warrior.HoldMove(areHeld));

    /// <summary>Shows a side as the record leaves it: the last HP in the bars, and the fallen gone.</summary>
    public void StraightWarrior(uint gameIndex, IEnumerable<NormalBattleGamerFormationWarrior>? gameList)
    {
        // A null list counts as empty, and an entry without a warrior on its place is passed over.
        foreach (NormalBattleGamerFormationWarrior entry in gameList ?? [])
        {
            BattleRecordPlayerWarrior? warrior = GetWarrior(gameIndex, entry.PosInFormation);
            if (entry.LastHp == 0)
                warrior?.Owner.Active = false;
            else
                warrior?.RefreshHpUI(BattleRecordPlayerWarrior.ToHp(entry.MaxHp), BattleRecordPlayerWarrior.ToHp(entry.LastHp));
        }
    }

    public void ResetAll()
    {
        ForAll(warrior =>
        {
            warrior.Owner.EndRoutines();
            warrior.StopAllCortinue();
            warrior.UnloadLastHero();
            Destroy(warrior.Owner);
        });
        // Both are emptied only after the loop has stopped and destroyed every warrior, so no
        // later lookup or frame meets one of them.
        _listWarriorsCache.Clear();
        _dicWarriors.Clear();
    }

    private void ForAll(Action<BattleRecordPlayerWarrior> act)
    {
        foreach (BattleRecordPlayerWarrior warrior in Existing)
            act(warrior);
    }

    private BattleRecordPlayerWarrior? AddRecorded(
        Seat seat, float scale, NormalBattleGamerFormationWarrior? record, float timeScale, bool playAdditionEffect)
    {
        if (record == null || G.ConfDataSystem.GetConfItemFromUintDic(nameof(HERONEW_CONF), record.WarriorId) is not HERONEW_CONF hero)
            return null;

        BattleRecordPlayerWarrior? warrior = Create(seat, hero, record);
        warrior?.SetupRole(
            hero, seat.Side == Formation.FoeSide, scale, record.WarriorStar, RoleActionAniNames.APPEAR,
            showBlood: true, timeScale, playAdditionEffect);
        return warrior;
    }

    private BattleRecordPlayerWarrior? Create(Seat seat, HERONEW_CONF hero, NormalBattleGamerFormationWarrior? record)
    {
        // Checked before copying, so a template without the component leaves no stray object, and
        // the copy's component can be taken for granted below.
        if (_warriorTemplate == null || _warriorTemplate.Get<BattleRecordPlayerWarrior>() == null)
            return null;

        SceneObject copy = ObjectUtils.InstantiateObjectAndSetToRaw(_warriorTemplate, seat.Parent);
        copy.Name = $"Warrior[{seat.Side},{seat.Pos}]@{hero.Id}";
        copy.Transform.LocalPosition = seat.LocalPosition;

        var warrior = copy.Get<BattleRecordPlayerWarrior>()!;
        // Init stores the current parent as OriginalParent, so the copy must already hang under
        // the seat's parent.
        warrior.Init(copy, seat.Side, seat.Pos, record);
        // Assigned by index, because Add would throw on the key that a former warrior has left
        // behind.
        _dicWarriors[GetWarriorKey(seat.Side, seat.Pos)] = warrior;
        _listWarriorsCache.Add(warrior);
        return warrior;
    }

    /// <summary>
    /// Measures everyone in one common space, because boss warriors have parents of their own and
    /// their local heights could not be compared.
    /// </summary>
    private float HeightOf(BattleRecordPlayerWarrior warrior) =>
        WarriorStack.HeightOf(warrior, _containerWarriors != null ? _containerWarriors : Transform);

    private readonly record struct Seat(uint Side, uint Pos, Transform? Parent, Vector3 LocalPosition);
}
