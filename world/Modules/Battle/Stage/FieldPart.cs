using System.Collections;
using Engine.Tweening;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>The field of one showing. While it is open, the client's battle classes find its members in their context.</summary>
public sealed class FieldPart : Part
{
    public required BattleRecordPlayerWarriorManager warriors;
    public required BattleRecordPlayerProperty places;
    public required BattleRecordBlackMaskManager mask;
    public required BattleRecordPlayerDamageTextManager numbers;
    public required BattleRecordPlayerShowSkillName ribbon;
    public required BattleRecordDoubleEffectManager combo;
    public required BattleGuildBossDropManager bossBar;
    public required SceneObject middle, belowAll, aboveAll, belowBoss, boss, aboveBoss, gatheringPoint;

    /// <summary>Buff icons, entrances and the heroes' own effects. Only the first call has anything to do.</summary>
    public static IEnumerator LoadSharedAssets()
    {
        BattleDataSystemUtils.PreLoadHeroActionSoundConf();
        if (Global.assets.bundleBuffAssetBundle == null)
            yield return Global.assets.LoadPreBundles();
    }

    /// <param name="backdrop">What a skill shakes together with the field.</param>
    public void Open(SceneObject backdrop)
    {
        G.S.DataSystem.Set(BattleDataSystemUtils.BattleFight, true);
        Context.WarriorManager = warriors;
        Context.BattleRecordPlayerProperty = places;
        Context.BattleRecordBlackMaskManager = mask;
        Context.TextManager = numbers;
        Context.SkillName = ribbon;
        Context.DoubleAttackManager = combo;
        Context.GuildBossDropManager = bossBar;
        Context.DnymicMiddleObj = middle;
        Context.AllHeroDownParent = belowAll;
        Context.AllHeroUpParent = aboveAll;
        Context.BattleBossDown = belowBoss;
        Context.BattleBoss = boss;
        Context.BattleBossUp = aboveBoss;
        Context.BattleBossNineBabyTogetherPoint = gatheringPoint;
        Context.battleBackgroundObj = backdrop;
    }

    /// <summary>Gives back all that is shared. The field is of no use afterwards.</summary>
    public void Close()
    {
        if (!ReferenceEquals(Context.WarriorManager, warriors))
            return;

        RestoreCamera();
        BattlePool.DisposeDamageList();
        BattlePool.DisposeShowSkillNameList();
        warriors.ResetAll();
        BattlePool.Clear();
        Context.ClearCache();
        Context.Dispose();
        G.S.DataSystem.Set(BattleDataSystemUtils.BattleFight, false);
    }

    public void OnDestroyed() => Close();

    /// <summary>Lowers a warrior onto its place.</summary>
    public void AddWarrior(uint side, NormalBattleGamerFormationWarrior entry)
    {
        uint pos = entry.PosInFormation;
        SceneObject? place = places.GetHolderTrans(side, pos);
        float scale = BattleDataSystemUtils.GetWarriorScaleByPos(isBigger: true, pos);
        if (side == Formation.OwnSide || !BattleReport.IsBoss(entry))
        {
            warriors.AddWarrior(side, pos, scale, place, entry, Context.TimeScale, playAdditionEffect: true);
            return;
        }

        warriors.IsGuildBossFight = true;
        if (warriors.AddBossWarrior(side, pos, scale, place, entry, boss.Transform, Context.TimeScale) is { } giant)
        {
            giant.IsGuildBoss = true;

            // He does not stand on his place, where the cord and the ring of his entrance would be.
            ObjectUtils.DisposeChildBehaviour(giant.containerEffectUp!.Transform);
            ObjectUtils.DisposeChildBehaviour(giant.containerEffectDown!.Transform);
        }
        bossBar.InitContent();
    }

    /// <summary>0 is a pause.</summary>
    public void SetTimeScale(float scale)
    {
        Context.SetTimelineScale(scale);
        warriors.SetTimeScale(scale);
    }

    /// <summary>Undoes what a skill leaves when it is cut short: the dark, the zoom, warriors out of place or without bars.</summary>
    public void Tidy()
    {
        mask.Remove();
        combo.Owner.Active = false;
        RestoreCamera();
        warriors.ClearWarriorStates();
        foreach (BattleRecordPlayerWarrior warrior in warriors.ListWarriorCache.Where(warrior => warrior != null && warrior.IsAlive()))
        {
            warrior.Transform.SetParent(warrior.OriginalParent);
            warrior.Transform.LocalPosition = warrior.GetWarriorOriginalPos;
            warrior.MoveBack(0, Ease.Linear);
            warrior.ChangeDir(1);
            warrior.ClearAnimationWeights();
            warrior.EndAni(null);
            warrior.StartFade(1, 0, true);
            warrior.RemoveShield(showShieldBloodChange: false);
        }
    }

    private static void RestoreCamera()
    {
        if (Global.uiCamera is not { } camera)
            return;

        Tween.KillAllOn(camera);
        camera.OrthographicSize = camera.AuthoredSize;
    }
}
