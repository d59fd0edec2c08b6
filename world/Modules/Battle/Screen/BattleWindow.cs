using System.Collections;
using Engine.Tweening;

/// <summary>The battle screen: it comes out of the dark, shows the replay and the result as often as the player likes, and goes.</summary>
public sealed class BattleWindow : ArenaWindow
{
    /// <summary>The black cover. The other objects lie below it.</summary>
    public required Graphic dark;
    public required SceneObject arena, backdrop, hud;
    public required RegionPart scenery;

    /// <summary>Every showing gets a copy, so that nothing of one is left in the next.</summary>
    public required FieldPart fieldTemplate;
    public required Text round;
    public required GamerPart own, foe;
    public required JointArtPart jointArt;
    public required ControlsPart controls;
    public required ResultPart result;

    private readonly CoveredWindows _covered = new(Battles.WindowId, BaseLayout.Layer.Popup);
    private BattleReport? _battle;
    private Action? _onward;
    private FieldPart? _field;
    private BattlePreloader? _preloader;
    private Replay? _replay;
    private bool _isFading = true;

    protected override bool IsLoading => scenery.IsLoading || _preloader is { IsDone: false };

    public void OnOpen(ParamDataBusFull data)
    {
        if (_battle != null)
            return;

        _battle = (BattleReport)data.ExtendedData0!;
        _onward = (Action)data.ExtendedData1!;
        result.replay.Clicked.Add(() => AfterFade(Show()));
        result.onward.Clicked.Add(() => AfterFade(Leave()));
        scenery.Show(_battle.Record.Resource?.ReskeyBackground ?? 0);
        BgMusicUtils.FadeInOutMusic(BattleDataSystemUtils.BGWarBattleLoops[0]);
        _isFading = false;
        AfterFade(Show());
    }

    public void OnDestroyed()
    {
        ClearField();
        _covered.Reveal();

        // By the next frame the arena's parts have let go of it too.
        TimeClockManager.AddWaitFrame(1, GameAssets.UnloadUnusedAssets);
    }

    public override void OnBackKey()
    {
        if (_isFading)
            return;

        if (result.IsShown)
            AfterFade(Leave());
        else
            controls.TogglePause();
    }

    protected override void Refresh()
    {
        if (_field == null)
            return;

        own.Show(_battle!.Own);
        foe.Show(_battle.Foe);
        BattleRecordPlayerTimelineContext.SetCurrentRound(Math.Max(BattleRecordPlayerTimelineContext.CurrentRound, 1));
    }

    private void AfterFade(IEnumerator next)
    {
        if (_isFading)
            return;

        _isFading = true;
        ILBAUtils.ILBA_StartRoutineOnTarget(this, Run());

        IEnumerator Run()
        {
            yield return dark.TweenAlpha(1, FadeSeconds);
            yield return next;
        }
    }

    private IEnumerator Show()
    {
        _covered.Hide();
        ClearField();
        yield return LoadInTheDark();

        arena.Active = true;
        hud.Active = true;
        result.IsShown = false;
        OpenField();
        _replay = new Replay(_battle!, _field!);
        controls.Steer(_replay);
        Uncover(dark);
        _isFading = false;
        yield return _replay.Run();

        controls.Steer(null);
        hud.Active = false;
        result.Show(_battle!);
    }

    private IEnumerator LoadInTheDark()
    {
        yield return FieldPart.LoadSharedAssets();
        _preloader = new BattlePreloader(_battle!.Record);
        yield return WaitUntilLoaded();

        // All that was just loaded survives, which makes the next collection slow: better now than in the middle of a blow.
        GC.Collect(1);
    }

    private void OpenField()
    {
        _field = On<FieldPart>(EngineObject.Copy(fieldTemplate.sceneObject, fieldTemplate.sceneObject.Transform.Parent));
        _field.IsShown = true;
        _field.Open(backdrop);
        BattleRecordPlayerTimelineContext.RoundText = round;
        BattleRecordPlayerTimelineContext.MaxRoundCount = (int)(_battle!.Record.MetaData?.MaxRoundCount ?? 0);
        jointArt.Begin(_battle.Own);
        Refresh();
    }

    private void ClearField()
    {
        _preloader?.Dispose();
        _replay?.Dispose();
        _field?.Close();
        EngineObject.Destroy(_field?.sceneObject);
        _preloader = null;
        _replay = null;
        _field = null;
    }

    private IEnumerator Leave()
    {
        ClearField();
        arena.Active = false;

        // The field gives its assets back when it is gone, at the end of this frame. In the dark nobody sees the time that freeing takes.
        yield return null;
        GameAssets.UnloadUnusedAssets();
        _covered.Reveal();
        Guarded.Run(_onward, sceneObject);
        yield return FadeOutAndClose(dark);
    }
}
