using System.Collections;
using Engine.Routines;
using Context = LevelFightBattleRecordPlayerTimelineContext;

/// <summary>Gives the fight on the lobby's stage the party and the level, and lets it rest while a window covers it.</summary>
public sealed class EndlessFightPart : LivePart
{
    public required LevelFightControll fight;

    private RoutineHandle? _goingOn;
    private bool _hasParty;

    // The level for which the monsters were chosen; null while there are none to be seen.
    private LEVEL_CONF? _level;

    protected override string[] Keys => [UserDataKey.campaign_Id, UserDataKey.playerHeroBattleArray, BattleDataSystemUtils.MainLobbyFight];

    private static bool IsCovered =>
        UIManager.GetCurrentShowPanel() != WinID.UILobbyMain || BattleDataSystemUtils.freezeDicts is { Count: > 0 };

    private static bool IsBehindBattle => BattleDataSystemUtils.freezeDicts?.ContainsKey(Battles.WindowId) == true;

    private IEnumerable<BattleRecordPlayerWarrior> Monsters => fight.containerWarriors!.GetAllBelow<BattleRecordPlayerWarrior>()
        .Where(warrior => warrior.GetGamerIndex() == Formation.FoeSide);

    public void OnCreate()
    {
        // Our figures are as large here as in a battle, so the packages fit as they are.
        BattleDataSystemUtils.smallWarriorScales = BattleDataSystemUtils.bigWarriorScales;
        BattleDataSystemUtils.levelVelocity = 1;
        fight.OnStartFight = ShowMonstersBars;
    }

    public override void OnEnabled()
    {
        base.OnEnabled();
        EventCenter.AddListener(EventNames.CurrentShowPanelChanged, OnStackChanged);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        EventCenter.RemoveListener(EventNames.CurrentShowPanelChanged, OnStackChanged);
        Rest();
    }

    /// <summary>
    /// What changes under a window is taken up when that has gone. Only the monsters go earlier, in the dark before a battle: the server may
    /// tell of the next level when the lobby is in sight again.
    /// </summary>
    protected override void Refresh()
    {
        if (IsCovered)
        {
            Rest();
            if (IsBehindBattle || Road.Level != _level)
                HideMonsters();
        }
        else if (_goingOn is not { IsDone: false })
        {
            _goingOn = ILBAUtils.ILBA_StartRoutineOnTarget(this, GoOn());
        }
    }

    private static Dictionary<uint, HERONEW_CONF?> LineUp() => Enumerable.Range(1, Formation.Places)
        .ToDictionary(place => (uint)place, place => TableRow.Find<HERONEW_CONF>(PlayerData.HeroAt((uint)place)?.BasePartData?.Hid ?? 0));

    private void OnStackChanged(object? unused) => Refresh();

    private void Rest()
    {
        if (fight == null || fight.IsFreeze)
            return;

        fight.ControlFighters(isFreeze: true);
        Context.SetTimelineScale(0);

        // Numbers are drawn above the whole lobby, also above what dims it.
        fight.damageTextmanager!.DisposeDamageText();
    }

    private void HideMonsters()
    {
        _level = null;
        foreach (BattleRecordPlayerWarrior monster in Monsters)
            monster.Owner.Active = false;
    }

    private IEnumerator GoOn()
    {
        yield return FieldPart.LoadSharedAssets();
        if (IsCovered)
            yield break;

        Context.SetTimelineScale(BattleDataSystemUtils.BattleX1Speed);
        Context.ShowLevelDropReward = true;
        fight.ControlFighters(isFreeze: false);

        if (_hasParty)
            EventCenter.Invoke(LevelFightControll.LineUpChanged);
        else
            fight.LoadPlayerWarriors(LineUp());
        _hasParty = true;

        if (Road.Level is { } level && level != _level)
        {
            _level = level;
            fight.LoadNpcWarriors(level);
        }
    }

    /// <summary>The client shows no bars in this fight, and refills none for a new wave. Heroes take no harm, so they need none.</summary>
    private void ShowMonstersBars()
    {
        foreach (BattleRecordPlayerWarrior monster in Monsters.Where(monster => monster.IsAlive()))
        {
            monster.RefreshHpUI(monster.MaxHp, monster.CurrentHp);
            monster.SetContainerUIActive(true);
        }
    }
}
