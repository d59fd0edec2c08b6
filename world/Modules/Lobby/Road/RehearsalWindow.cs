/*
 * Plays a cleared level as a local fight under a black cover. OnOpen starts the routine Show,
 * which darkens the screen, hides the windows below, waits for loading, sets up the field, brings
 * in the warriors and then creates the fight. The back button, the back key and the end of the
 * fight all lead to Leave, which darkens the screen again, clears the stage and closes the window.
 * The fight reads its field from static contexts, which OpenField fills beforehand.
 */
using System.Collections;
using Engine.Routines;
using Engine.Tweening;
using LevelContext = LevelFightBattleRecordPlayerTimelineContext;

/// <summary>
/// A cleared level once more, as a fight that the client makes up. The server knows nothing of it. It closes when it is over.
/// </summary>
public sealed class RehearsalWindow : ArenaWindow
{
    public const string Id = "Windows/Rehearsal/UIRehearsal";

    private const float EntrySeconds = 1, AftermathSeconds = 1.2f;

    /// <summary>The black cover. The other objects lie below it.</summary>
    public required Graphic dark;
    public required SceneObject arena, backdrop;
    public required RegionPart scenery;
    public required FieldPart field;
    public required Text title;
    public required Button back;

    private readonly CoveredWindows _covered = new(Id, BaseLayout.Layer.Popup);
    private LEVEL_CONF? _level;
    private LevelFightTimelinePopulator? _fight;
    private RoutineHandle? _showing;
    private bool _isLeaving;

    protected override bool IsLoading => scenery.IsLoading;

    public static void Open(LEVEL_CONF level) => UIManager.OpenWinDirectly(Id, data: new ParamDataBusFull { ExtendedData0 = level });

    public void OnOpen(ParamDataBusFull data)
    {
        // A second call keeps the first level, and neither adds Leave to the button again nor
        // starts another routine.
        if (_level != null)
            return;

        _level = (LEVEL_CONF)data.ExtendedData0!;
        Refresh();
        back.Clicked.Add(Leave);
        _showing = ILBAUtils.ILBA_StartRoutineOnTarget(this, Show(_level));
    }

    /// <summary>
    /// Also covers a window that is destroyed without having gone through Leave.
    /// </summary>
    public void OnDestroyed() => ClearStage();

    public override void OnBackKey() => Leave();

    protected override void Refresh()
    {
        // There is no level to name until OnOpen has set it, which is why OnOpen calls this
        // itself.
        if (_level != null)
            title.Content = Localized.Of("Road.Rehearsal", Localized.Name(_level));
    }

    /// <summary>In the order of their entry.</summary>
    private static IEnumerable<(uint Side, uint Pos, uint Hero)> CastOf(LEVEL_CONF level)
    {
        // The sides take turns by place: own 1, foe 1, own 2, foe 2. An empty place is skipped, so
        // one side may enter twice running.
        for (uint pos = 1; pos <= Formation.Places; pos++)
        {
            if (PlayerData.HeroAt(pos)?.BasePartData is { } hero)
                yield return (Formation.OwnSide, pos, hero.Hid);
            if (level.LevelNpcList.FirstOrDefault(monster => monster.Pos == pos) is { } monster)
                yield return (Formation.FoeSide, pos, TableRow.Get<NPCNEW_CONF>(monster.Id).HeroId);
        }
    }

    private IEnumerator Show(LEVEL_CONF level)
    {
        // Asked for before the fade, so that the scenery can load while the screen darkens.
        scenery.Show(level.ChapterId);
        yield return dark.TweenAlpha(1, FadeSeconds);
        // Only now is the cover opaque, so nobody sees the windows vanish.
        _covered.Hide();
        yield return FieldPart.LoadSharedAssets();
        yield return WaitUntilLoaded();

        arena.Active = true;
        OpenField();
        Uncover(dark);
        foreach (var (side, pos, hero) in CastOf(level))
        {
            // Both sides get the level's MaxNpcHp, the player's heroes too, and start with full
            // health.
            field.AddWarrior(side, new() { WarriorId = hero, PosInFormation = pos, MaxHp = level.MaxNpcHp, CurrentHp = level.MaxNpcHp });
            yield return Wait.Seconds(BattleDataSystemUtils.createWarriorSeconds);
        }
        yield return Wait.Seconds(EntrySeconds);

        // Such a fight does not start while the field counts as a record's. Once it has, its warriors should behave as they do there.
        G.S.DataSystem.Set(BattleDataSystemUtils.BattleFight, false);
        // The delayed Leave carries this window as its id, by which ClearStage can cancel it.
        _fight = new LevelFightTimelinePopulator(field.sceneObject.Transform, level, () => Tween.After(AftermathSeconds, Leave).Id(this));
        while (!field.warriors.IsActive)
            yield return null;
        G.S.DataSystem.Set(BattleDataSystemUtils.BattleFight, true);
    }

    /// <summary>
    /// Runs before the first AddWarrior and before the fight is created. The contexts are static,
    /// so each opening has to point them at its own field.
    /// </summary>
    private void OpenField()
    {
        field.IsShown = true;
        field.Open(backdrop);
        field.SetTimeScale(BattleDataSystemUtils.BattleX1Speed);

        // Its hits name no attacker, so all would count as one combo.
        BattleRecordPlayerTimelineContext.DoubleAttackManager = null;

        BattleRecordPlayerProperty places = field.places;
        LevelContext.WarriorManager = field.warriors;
        LevelContext.CenterObjs = [places.enemyPoint, places.allPoint, places.minePoint];
        LevelContext.LeftHolderObjs = PlacesOf(Formation.OwnSide);
        LevelContext.RightHolderObjs = PlacesOf(Formation.FoeSide);
        LevelContext.DnymicMiddleObj = field.middle;
        LevelContext.AllHeroDownParent = field.belowAll;
        LevelContext.AllHeroUpParent = field.aboveAll;
        LevelContext.SetTimelineScale(BattleDataSystemUtils.BattleX1Speed);

        // Places count from 1 but the array from 0: place 1 lands at index 0.
        SceneObject?[] PlacesOf(uint side) =>
            [.. Enumerable.Range(1, Formation.Places).Select(pos => places.GetHolderTrans(side, (uint)pos))];
    }

    private void Leave()
    {
        // Several ways lead here, and the fade must run only once.
        if (_isLeaving)
            return;

        _isLeaving = true;
        // Stops Show wherever it is waiting, or it could go on to fill the field during the way
        // out.
        _showing?.Stop();
        Tween.KillAllOn(dark);
        ILBAUtils.ILBA_StartRoutineOnTarget(this, FadeOut());

        IEnumerator FadeOut()
        {
            yield return dark.TweenAlpha(1, FadeSeconds);
            // The field is taken down only once the cover is opaque again.
            field.Close();
            ClearStage();
            arena.Active = false;
            yield return FadeOutAndClose(dark);
        }
    }

    private void ClearStage()
    {
        // Can run from FadeOut and again from OnDestroyed, so each step has to bear repeating.
        // There is no fight yet if the player leaves early.
        Tween.KillAllOn(this);
        _fight?.Dispose();
        _covered.Reveal();
    }
}
