/*
 * Runs a single turn as a chain of coroutines. TakeTurn picks a random living attacker and one of
 * its skills and loads the package; OnSkillLoadComplete chooses the targets, turns each known
 * action into timeline events and starts the timeline. Wherever an attacker, a package or an enemy
 * is lacking, the turn is passed on instead. The attacker, skill, package and target list are
 * fields, replaced in the next turn, so two turns must not overlap.
 */
using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Scene;
using glib;
using Pbdef;
using Kind = BattleRecordPlayerTimelineActionId;

// One turn: somebody of the acting side casts one of their skills, and its package is laid out on the timeline.
public sealed partial class LevelFightControll
{
    /// <summary>
    /// Added to the package's length, so a package of 60 frames runs for 70.
    /// </summary>
    private const int FramesAfterSkill = 10;

    /// <summary>
    /// Move, effect and death events receive this very list and not a copy. Refilling it while they
    /// are still pending would change their targets.
    /// </summary>
    private readonly List<BattleRecordPlayerWarrior> currentDefenders = [];
    private BattleRecordPlayerWarrior? currentAttacker;
    private HeroSkillUseItem? currentSkillUseItem;

    /// <summary>Whom a skill aims at. The fights that the client makes up know the rules up to 10 at most.</summary>
    public enum SkillTargetType
    {
        /// <summary>
        /// Only this value is written out and the rest count on from it: FRONT_ROW is 3 and
        /// ALL_SELECT is 10. Skill data is cast straight to this enum, so inserting or reordering
        /// names would change what existing skills aim at.
        /// </summary>
        SKILL_TARGET_ENEMY_ALL = 2,
        SKILL_TARGET_ENEMY_FRONT_ROW,
        SKILL_TARGET_ENEMY_BACK_ROW,
        SKILL_TARGET_ENEMY_RANDOM_COLUMN,
        SKILL_TARGET_ENEMY_SINGLE_COLUMN,
        SKILL_TARGET_ENEMY_SINGLE,
        SKILL_TARGET_ENEMY_FRONT_ROW_SELECT,
        SKILL_TARGET_ENEMY_BACK_ROW_SELECT,
        SKILL_TARGET_ENEMY_ALL_SELECT,
        SKILL_TARGET_ENEMY_MaxLow,
        SKILL_TARGET_ENEMY_MaxHigh,
        SKILL_TARGET_ENEMY_MaxAttack,
        SKILL_TARGET_ENEMY_MinAttack,
        SKILL_TARGET_ENEMY_MaxSpeed,
        SKILL_TARGET_ENEMY_MinSpeed,
        SKILL_TARGET_ENEMY_MaxDefend,
        SKILL_TARGET_ENEMY_MinDefend,
        SKILL_TARGET_Current,
        SKILL_TARGET_Attack,
        SKILL_TARGET_MINE_FRONT_ROW,
        SKILL_TARGET_MINE_BACK_ROW,
        SKILL_TARGET_MINE_ALL,
        SKILL_TARGET_MINE_FRONT_ROW_SELECT,
        SKILL_TARGET_MINE_BACK_ROW_SELECT,
        SKILL_TARGET_MINE_ALL_SELECT,
        SKILL_TARGET_MINE_MinLow,
        SKILL_TARGET_MINE_MaxLow,
    }

    /// <summary>The package of the present turn.</summary>
    public BattleRecordPlayerSkillRuntimeItem currentSkillRunTimeItem { get; set; } = new();

    /// <summary>Spreads the work of a turn over frames, and gives its effects time to load.</summary>
    private static Wait BetweenActions => Yielders.GetWaitForSeconds(0.1f);

    /// <summary>The random factor of a hit's damage.</summary>
    public float GetRandomBeizy() => LevelFightPopulatorHelper.RollDamageFactor();

    public void AddAction(Type battleEvent, ParamDataBusFull? dataBus, int start, int end) =>
        _timeline.AddAction(battleEvent, dataBus, start, end);

    /// <summary>The anchor of that kind for a skill that has these targets, if there is one.</summary>
    public Transform? GetTargetTrans(EnumTarget target, List<BattleRecordPlayerWarrior>? defenders)
    {
        if (defenders is not [var first, ..])
            return null;

        // The first target decides for the whole list. When monsters strike heroes, the centres of
        // "enemy" and "mine" swap, so both are seen from the attacker's side.
        bool hitsMonsters = first.GetGamerIndex() == Formation.FoeSide;
        SceneObject? centreOfTargets = hitsMonsters ? centerOfEnemy : centerOfMine;
        return target switch
        {
            EnumTarget.AttackerTarget => first != null ? first.Transform : null,
            EnumTarget.CenterOfAlly => TargetAnchors.TransformOf(centerOfMiddle),
            EnumTarget.CenterOfEnemy => TargetAnchors.TransformOf(centreOfTargets),
            EnumTarget.CenterOfMine => TargetAnchors.TransformOf(hitsMonsters ? centerOfMine : centerOfEnemy),
            _ => new TargetAnchors((_, _) => null, HolderAt, () => centreOfTargets, () => dnymicMiddleObj)
                .Find(target, [.. defenders.Select(PlaceOf)]),
        };

        static NormalBattleStepWarriorPos PlaceOf(BattleRecordPlayerWarrior warrior) =>
            new() { GamerIndex = warrior.GetGamerIndex(), WarriorPos = warrior.GetGamerPos() };
    }

    private static BattleRecordPlayerWarrior? GetAliveWarrior(List<BattleRecordPlayerWarrior> side)
    {
        // This prunes the list that is passed in, so the fallen leave the fighting list for good;
        // the cache lists still hold them.
        side.RemoveAll(warrior => !IsStanding(warrior));
        return AnyOf(side);
    }

    private IEnumerator TakeTurn()
    {
        yield return Yielders.FixedStep;
        currentAttacker = GetAliveWarrior(currentIsPlayerAttack ? levelPlayerWarriors : levelNpcWarriors);
        currentSkillUseItem = currentAttacker?.HeroConfig is { } hero ? AnyOf(hero.SkillUseList) : null;
        // One runtime item serves all turns, so the last package is released before the next is
        // loaded into it.
        currentSkillRunTimeItem.Dispose();
        if (currentSkillUseItem is not null && SkillPackageCache.PackageIdOf(currentSkillUseItem.Id) is { } packageId)
            yield return currentSkillRunTimeItem.LoadSkill(packageId);

        // A package without length has nothing to play, so the turn goes on to PassTurn as it does
        // when no skill was found.
        if (currentSkillRunTimeItem.SkillConf is { Length: > 0 } package)
            yield return OnSkillLoadComplete(package);
        else
            PassTurn();
    }

    private IEnumerator OnSkillLoadComplete(BattleRecordPlayerSkillConf package)
    {
        yield return BetweenActions;
        List<BattleRecordPlayerWarrior> enemies = currentIsPlayerAttack ? levelNpcWarriors : levelPlayerWarriors;
        // Loading and waiting took several frames, in which enemies may have gone, so the side is
        // pruned again just before targets are chosen.
        enemies.RemoveAll(enemy => !IsStanding(enemy));
        if (enemies.Count == 0)
        {
            PassTurn();
            yield break;
        }

        var rule = (SkillTargetType)currentSkillUseItem!.Target;
        currentDefenders.Clear();
        currentDefenders.AddRange(SkillTargets.InEndlessFight(rule, enemies, enemy => enemy.GetGamerPos()));
        _timeline.SetMaxFrameCount(package.Length + FramesAfterSkill);

        // Deaths wait for the settlement that ends last, whatever the order of the list. Ends at
        // frames 20, 45 and 38 give 45, and the death event spans 45 to 46. A skill without
        // settlements schedules none.
        int lastSettled = 0;
        // The loop pauses between actions, so it walks a copy that stays the same if the list
        // changes meanwhile. At 0.1 seconds each, 12 actions delay the start by at least 1.2
        // seconds.
        foreach (TimelineActionDef action in package.TimelineActionDefList.ToArray())
        {
            yield return BetweenActions;
            ScheduleAction(action, currentAttacker!, package);
            if (action.Type == Kind.HpSettlement)
                lastSettled = Math.Max(lastSettled, action.EndFrame);
        }
        if (lastSettled > 0)
            Schedule(FBattleEventLevelWarriorDied.Setup(this, currentDefenders), lastSettled, lastSettled + 1);

        // The handle is copied before the callback, which may restart or clear the field. The
        // check below then concerns the routine that was running this turn.
        RoutineHandle? turn = startFightCortinue;
        Guarded.Run(OnStartFight, this);

        // The script may have ended this turn, by bringing on other warriors for example.
        if (turn is { IsDone: true })
            yield break;

        _timeline.SetTimeScale(Speed);
        _timeline.PlayStart();
    }

    /// <summary>Sounds, masks, shakes and the other kinds belong to real battles.</summary>
    private void ScheduleAction(TimelineActionDef action, BattleRecordPlayerWarrior attacker, BattleRecordPlayerSkillConf package)
    {
        // Kinds not listed here fall through and leave no event on the timeline.
        switch (action.Type)
        {
            case Kind.PlaySpineAnimation:
                Add(FBattleEventLevelPlaySpineAnimation.Setup(attacker, action.PlayAniName, action.IsLoop));
                break;
            case Kind.MoveToOrBack:
                Add(FBattleEventWarriorLevelMoveToOrBack.Setup(this, attacker, currentDefenders, action));
                break;
            case Kind.SpineParticle:
                Add(FBattleEventLevelSpineParticle.Setup(this, attacker, currentDefenders, action));
                break;
            case Kind.EngineParticle:
                Add(FBattleEventLevelEngineParticle.Setup(this, attacker, currentDefenders, action));
                break;
            case Kind.DefenderDefend:
                // Each defender gets an event of its own, all on the same frames.
                currentDefenders.ForEach(defender => Add(FBattleEventWarriorLevelDefend.Setup(this, attacker, defender, action)));
                break;
            case Kind.DefendSpineParticle:
                currentDefenders.ForEach(defender => Add(FBattleEventLevelDefendSpineParticle.Setup(this, attacker, defender, action)));
                break;
            case Kind.HpSettlement:
                // Damage is rolled now, separately for each defender and each settlement, and
                // negated because the event expects a change of HP.
                foreach (BattleRecordPlayerWarrior defender in currentDefenders)
                    Add(FBattleEventWarriorLevelHpDamage.Setup(this, defender, -RollDamage(defender, package)));
                break;
        }

        void Add(EventSetup setup) => Schedule(setup, action.StartFrame, action.EndFrame);
    }

    private void Schedule(EventSetup setup, int start, int end) => AddAction(setup.EventType, setup.Parameters, start, end);

    /// <summary>All settlements of a hero's skill together take a share of the monster's full HP.</summary>
    private int RollDamage(BattleRecordPlayerWarrior defender, BattleRecordPlayerSkillConf package)
    {
        // A monster's hit takes the level's attack value whole, or 0 without a level. A hero's hit
        // takes an equal share: 1000 HP over 4 settlements is 250, and a factor of 1.1 makes it
        // 275. The count is tested first, so a package that states none does no damage instead of
        // dividing by zero.
        float full =
            !currentIsPlayerAttack ? currentLevelConf?.MaxNpcAtk ?? 0 :
            package.HpDamageTotalCount > 0 ? defender.MaxHp / package.HpDamageTotalCount :
            0;
        // The cast cuts off the fraction: 247.5 becomes 247.
        return (int)(GetRandomBeizy() * full);
    }
}
