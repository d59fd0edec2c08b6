/*
 * Fills, changes and clears both sides of the field. Loading a side dismisses its old warriors,
 * then a coroutine creates each new one, sets up its role and enlists it; only enlisted warriors
 * can be picked for a turn. Heroes come from a line-up by position, monsters from a random level
 * of the chapter. When the formation changes, SyncLineUp replaces only the positions that differ.
 * Every warrior made is also kept in cache lists, through which Dismiss can reach those who have
 * fallen or are half made.
 */
using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Scene;
using glib;
using Pbdef;

// Bringing both sides onto the field, one warrior at a time so that no frame has to make them all.
public sealed partial class LevelFightControll
{
    /// <summary>The hero who is shown in place of a boss, for whom the field has no room.</summary>
    private const uint BossStandIn = 11030001;

    /// <summary>The level that teaches the game; its monsters are never shown here.</summary>
    private const uint TutorialChapter = 1, TutorialLevel = 10001010;

    /// <summary>
    /// Given to heroes as both current and full HP.
    /// </summary>
    private const int HeroHp = 100;

    /// <summary>Those who can act and be hit in this wave.</summary>
    private readonly List<BattleRecordPlayerWarrior> levelPlayerWarriors = [], levelNpcWarriors = [];

    /// <summary>All of a side, with the fallen and one who is just being made.</summary>
    private readonly List<BattleRecordPlayerWarrior> levelPlayerWarriorsCache = [], levelNpcWarriorsCache = [];
    private readonly List<BattleRecordPlayerWarrior> totalWarriorCaches = [];

    /// <summary>
    /// This is the caller's own dictionary, and SyncLineUp removes and adds entries in it. A
    /// position may map to null, which counts as vacant.
    /// </summary>
    private Dictionary<uint, HERONEW_CONF?>? currentPlayerLineUp;
    /// <summary>
    /// Holds the levels of one chapter at a time and is rebuilt when a level of another chapter is
    /// asked for.
    /// </summary>
    private List<LEVEL_CONF> totalChapterLevels = [];
    private LEVEL_CONF? currentLevelConf;
    private RoutineHandle? playerLoadCortinue, npcLoadCortinue, _lineUpSync;

    private static Wait BetweenWarriors => Yielders.GetWaitForSeconds(BattleDataSystemUtils.createWarriorSeconds);

    /// <param name="playerLineUp">By position. It is kept, and changed when the formation changes.</param>
    public void LoadPlayerWarriors(Dictionary<uint, HERONEW_CONF?>? playerLineUp)
    {
        if (!EnableMainlobbyFight || playerLineUp is null)
            return;

        currentPlayerLineUp = playerLineUp;
        // A running sync edits the line-up and creates heroes, so it has to stop before the old
        // ones are dismissed.
        _lineUpSync?.Stop();
        Dismiss(levelPlayerWarriorsCache);
        // The entries are copied because loading takes many frames, and the dictionary may be
        // changed in that time.
        Restart(ref playerLoadCortinue, LoadHeroes([.. playerLineUp]));
    }

    /// <summary>Brings on the monsters of any level in that level's chapter; the fight begins when they stand.</summary>
    public void LoadNpcWarriors(LEVEL_CONF? levelConf)
    {
        if (!EnableMainlobbyFight || levelConf is null)
            return;

        if (totalChapterLevels is not [var known, ..] || known.ChapterId != levelConf.ChapterId)
            totalChapterLevels = LevelsBeside(levelConf);
        // LevelsBeside returns at least one level, so the pick cannot be null.
        currentLevelConf = AnyOf(totalChapterLevels)!;
        // Leaving here, before the turn is abandoned and the monsters are dismissed, keeps the
        // present wave on the field.
        if (currentLevelConf.LevelNpcList.Count == 0)
            return;

        // The turn ends first, so that it does not go on with monsters who are about to be
        // disposed of.
        AbandonTurn();
        Dismiss(levelNpcWarriorsCache);
        Restart(ref npcLoadCortinue, LoadMonsters(currentLevelConf));
    }

    /// <summary>
    /// Any index other than the own side means the monsters. The result is null for an empty side,
    /// and it can be a fallen warrior who has not been pruned yet.
    /// </summary>
    public BattleRecordPlayerWarrior? GetRandomWarrior(uint gameIndex) =>
        AnyOf(gameIndex == Formation.OwnSide ? levelPlayerWarriors : levelNpcWarriors);

    private static T? AnyOf<T>(IReadOnlyList<T> choices) where T : class =>
        choices.Count == 0 ? null : choices[RandomSource.Shared.Range(0, choices.Count)];

    /// <summary>
    /// The type's name doubles as the name of the config table, so renaming such a class breaks the
    /// lookup. A missing row or one of another type gives null.
    /// </summary>
    private static T? Row<T>(uint id) where T : class => G.ConfDataSystem.GetConfItemFromUintDic(typeof(T).Name, id) as T;

    private static HERONEW_CONF? Shown(HERONEW_CONF? hero) => hero?.Type == Formation.BossType ? Row<HERONEW_CONF>(BossStandIn) : hero;

    private static float ScaleAt(uint position) => BattleDataSystemUtils.GetWarriorScaleByPos(false, position);

    private static IEnumerable<BattleRecordPlayerWarrior> Existing(List<BattleRecordPlayerWarrior> warriors) =>
        warriors.Where(warrior => warrior != null);

    private static bool IsStanding(BattleRecordPlayerWarrior? warrior) => warrior != null && warrior.IsAlive();

    private static bool HasEntered(BattleRecordPlayerWarrior warrior) => warrior.HeroConfig is not null;

    private static List<LEVEL_CONF> LevelsBeside(LEVEL_CONF level)
    {
        var chapter = G.ConfDataSystem.CollectConfItem(nameof(LEVEL_CONF), nameof(LEVEL_CONF.ChapterId), level.ChapterId) ?? [];
        List<LEVEL_CONF> levels =
            [.. chapter.OfType<LEVEL_CONF>().Where(row => row is not { ChapterId: TutorialChapter, Id: TutorialLevel })];
        // Falls back to the requested level when the filter leaves nothing, so callers can count
        // on a non-empty list.
        return levels.Count > 0 ? levels : [level];
    }

    private static FormationInfo? GetFormationInfo(FORMATION_TYPE type) =>
        (G.S.DataSystem.Get(UserDataKey.playerHeroBattleArray) as UserFormationInfo)
            ?.FullFormationInfo.GetValueOrDefault((uint)type);

    private IEnumerator LoadHeroes(KeyValuePair<uint, HERONEW_CONF?>[] lineUp)
    {
        foreach ((uint position, HERONEW_CONF? hero) in lineUp)
        {
            // Only the look is swapped for a boss; the body is still named after the hero's own
            // id. Vacant positions are skipped before any body is made.
            if (Shown(hero) is not { } look || CreateWarrior(Formation.OwnSide, position, hero!.Id) is not { } warrior)
                continue;

            yield return null;
            warrior.SetupRole(
                look, isFlip: false, ScaleAt(position), look.InitStar, RoleActionAniNames.APPEAR, timeScale: NormalSpeed);
            // Enlisting comes after the role is set up, so a turn cannot pick a warrior without a
            // model.
            Enlist(warrior, HeroHp);
            yield return BetweenWarriors;
        }

        yield return BetweenWarriors;
        // Without a listener the routine ends here, and ReadyToFight is not called.
        if (OnPlayerWarriorLoadComplete is null)
            yield break;

        OnPlayerWarriorLoadComplete();
        ReadyToFight();
    }

    private IEnumerator LoadMonsters(LEVEL_CONF level)
    {
        foreach (NpcStarLevel entry in level.LevelNpcList)
        {
            // The level names a monster, whose row names the hero that lends it its look. If
            // either row is missing, the entry is skipped.
            HERONEW_CONF? look = Row<NPCNEW_CONF>(entry.Id) is { } monster ? Shown(Row<HERONEW_CONF>(monster.HeroId)) : null;
            if (look is null || CreateWarrior(Formation.FoeSide, entry.Pos, look.Id) is not { } warrior)
                continue;

            yield return null;
            warrior.SetupRole(
                look, isFlip: true, ScaleAt(entry.Pos), entry.Star, RoleActionAniNames.APPEAR, timeScale: NormalSpeed);
            // HP beyond the range of int is capped at 2147483647 instead of wrapping round to a
            // negative number.
            Enlist(warrior, int.CreateSaturating(level.MaxNpcHp));
            yield return BetweenWarriors;
        }

        // The end of this play, which is empty, begins the first turn.
        _timeline.Play();
    }

    private void OnLineUpChanged(object? unused) => Restart(ref _lineUpSync, SyncLineUp());

    private IEnumerator SyncLineUp()
    {
        // Heroes still entering are waited for, so that the comparison below sees the whole side.
        yield return playerLoadCortinue;
        if (currentPlayerLineUp is not { } lineUp || GetFormationInfo(FORMATION_TYPE.Main)?.FormationItems is not { Count: > 0 } slots)
            yield break;

        // Drops each position whose hero is no longer the one in the formation. If position 3 had
        // hero 501 and now has 502, the entry goes, its warrior is dismissed, and the last loop
        // brings on 502. The copy is needed because entries are removed on the way.
        foreach ((uint position, HERONEW_CONF? hero) in lineUp.ToArray())
        {
            if (hero is null || slots.GetValueOrDefault(position)?.Hid != hero.Id)
                lineUp.Remove(position);
        }
        // The cache is searched, not the fighting list, so fallen and unfinished heroes at vacated
        // positions go as well.
        Dismiss(levelPlayerWarriorsCache.Where(warrior => !lineUp.ContainsKey(warrior.GetGamerPos())));

        foreach ((uint position, BattleArrayDataPosItem slot) in slots.ToArray())
        {
            // Positions that kept their hero are still in the line-up and are left alone.
            if (!lineUp.ContainsKey(position) && Row<HERONEW_CONF>(slot.Hid) is { } hero)
                yield return LoadWarrirorByUpdate(position, hero);
        }
        KeepFighting();
    }

    /// <summary>The line-up learns of the hero last, so one whose entrance is cut short is dismissed and made anew.</summary>
    private IEnumerator LoadWarrirorByUpdate(uint pos, HERONEW_CONF heroConf)
    {
        if (CreateWarrior(Formation.OwnSide, pos, heroConf.Id) is not { } warrior)
            yield break;

        yield return null;
        warrior.SetUpRoleNotEffects(
            heroConf, isFlip: false, ScaleAt(pos), heroConf.InitStar, RoleActionAniNames.APPEAR, timeScale: NormalSpeed);
        Enlist(warrior, HeroHp);
        currentPlayerLineUp![pos] = heroConf;
        yield return BetweenWarriors;
    }

    /// <summary>A warrior without a model, at its place.</summary>
    private BattleRecordPlayerWarrior? CreateWarrior(uint side, uint position, uint heroId)
    {
        // Callers treat null as a warrior to skip.
        if (warriorTemplate == null)
            return null;

        SceneObject body = ObjectUtils.InstantiateObjectAndSetToRaw(warriorTemplate, containerWarriors);
        body.Name = $"Warrior[{side},{position}]@{heroId}";
        // Positions count from 1 and holders from 0, so position 1 takes holder 0. Without a
        // holder the body stays where it was put.
        if (HolderAt(side, (int)position - 1) is { } holder)
            body.Transform.LocalPosition = holder.LocalPosition;

        // The template must carry this component.
        BattleRecordPlayerWarrior warrior = body.Get<BattleRecordPlayerWarrior>()!;
        warrior.Init(body, side, position, null);
        (side == Formation.OwnSide ? levelPlayerWarriorsCache : levelNpcWarriorsCache).Add(warrior);
        totalWarriorCaches.Add(warrior);
        return warrior;
    }

    /// <summary>From now on it acts and is hit. Heroes take no harm.</summary>
    private void Enlist(BattleRecordPlayerWarrior warrior, int hp)
    {
        bool isHero = warrior.GetGamerIndex() == Formation.OwnSide;
        warrior.SetInitHp(hp, hp);
        warrior.SetNotCalcState(isHero);
        // A warrior who comes on while the fight is frozen takes over that state at once.
        warrior.ChangeAniState(IsFreeze);
        (isHero ? levelPlayerWarriors : levelNpcWarriors).Add(warrior);
    }

    private void Dismiss(IEnumerable<BattleRecordPlayerWarrior> warriors)
    {
        List<BattleRecordPlayerWarrior>[] lists =
            [levelPlayerWarriors, levelNpcWarriors, levelPlayerWarriorsCache, levelNpcWarriorsCache, totalWarriorCaches];
        // The argument is often one of the very lists emptied below, or a query over one, so it is
        // copied before anything is removed.
        foreach (BattleRecordPlayerWarrior warrior in warriors.ToArray())
        {
            // The warrior leaves all five lists before it is disposed of, so that no later pick
            // can return it. Lists that do not hold it are unaffected.
            Array.ForEach(lists, list => list.Remove(warrior));
            ObjectUtils.SetSceneObjectActiveStateSafe(false, warrior);
            ObjectUtils.DisposeGameAssetAndBehaviour(null, warrior);
        }
    }

    /// <summary>
    /// An index below zero or past the last holder yields no holder instead of an exception.
    /// </summary>
    private Transform? HolderAt(uint side, int index) =>
        TargetAnchors.TransformOf((side == Formation.OwnSide ? leftHolders : rightHolders).ElementAtOrDefault(index));
}
