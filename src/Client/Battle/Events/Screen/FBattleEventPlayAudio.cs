/*
 * Loads a clip through the package in a routine and plays it when the load calls back. From then
 * on the event owns both the request and the sound source, and gives them up in Dispose. The load
 * can end after the event has, so the callback checks for that before it keeps anything.
 */
using Engine.Audio;
using Engine.Routines;
using glib;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>Plays a sound of the package, at the pitch that goes with the speed at which it starts.</summary>
public sealed class FBattleEventPlayAudio : FBattleEvent
{
    private TimelineActionDef? actionDef;
    private BattleRecordPlayerSkillRuntimeItem? skillRunTimeItem;
    private GameAssetRequest? audioRequest;
    private RoutineHandle? audioCortinue;
    private SoundSource? currentAudioSource;

    public static EventSetup Setup(TimelineActionDef definition, BattleRecordPlayerSkillRuntimeItem package)
    {
        var setup = EventSetup.For<FBattleEventPlayAudio>(out ParamDataBusFull slots);
        slots.ExtendedData0 = definition;
        slots.ExtendedData1 = package;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (skillRunTimeItem is not null && !string.IsNullOrEmpty(actionDef?.PlayAudioClipName))
            audioCortinue = RoutineProxy.Start(skillRunTimeItem.LoadAudio(actionDef.PlayAudioClipName, OnAudioClipLoadComplete, false));
    }

    public override void Dispose()
    {
        base.Dispose();
        RoutineProxy.Stop(audioCortinue);
        // A null package also marks the event as disposed, which OnAudioClipLoadComplete checks.
        skillRunTimeItem = null;
        ReleaseSound();
    }

    /// <summary>The scene may go without its timeline having been disposed.</summary>
    public override void Destroying() => Dispose();

    protected override void ReadParam(ParamDataBusFull slots)
    {
        actionDef = slots.ExtendedData0 as TimelineActionDef;
        skillRunTimeItem = slots.ExtendedData1 as BattleRecordPlayerSkillRuntimeItem;
    }

    private void OnAudioClipLoadComplete(GameAssetRequest request, SoundClip clip)
    {
        // A sound from an earlier trigger goes first, or its source and request would be lost when
        // the fields are overwritten.
        ReleaseSound();
        bool isDisposed = skillRunTimeItem is null;
        if (isDisposed || Context.WarriorManager == null)
        {
            // Nobody else holds this request yet, so it has to be unloaded here.
            request.Unload();
            return;
        }

        audioRequest = request;
        currentAudioSource = Context.WarriorManager.Owner.Add<SoundSource>();
        // The speed is read when the clip is ready, not when the event was triggered.
        int speed = BattleDataSystemUtils.GetBattleSpeedIndex(Context.TimeScale);
        currentAudioSource.Pitch = BattleDataSystemUtils.GetBattleAudioPitchByIndex(speed);
        currentAudioSource.Clip = clip;
        currentAudioSource.Play();
    }

    private void ReleaseSound()
    {
        // The source goes before the request that holds its clip. Clearing both fields lets
        // Dispose run again, as through Destroying, without a second unload.
        Destroy(currentAudioSource);
        currentAudioSource = null;
        audioRequest?.Unload();
        audioRequest = null;
    }
}
