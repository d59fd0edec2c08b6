using Engine.Audio;
using Engine.Routines;
using Engine.Scene;
using Engine.Skeletons;

// A model sounds in two ways: from its own table when a battle says so, and with a clip for the animation that raises a sound event.
public partial class RoleWarrior
{
    private const string ActionSoundPath = "HeroActionSounds/{0}_{1}/sound.ogg";

    private RoleWarriorSound? warriorSound;
    private bool isPlayActionSound;
    private RoutineHandle? _actionSoundLoad;
    private GameAssetRequest? currentAudioRequest;

    public void PlayWarriorSound(WarriorSoundType warriorSoundType)
    {
        if (warriorSoundType == WarriorSoundType.None || warriorSound == null || Settings.soundOff)
            return;
        if (warriorSound.GetWarriorSoundByType(warriorSoundType) is { soundName.Length: > 0 } sound)
            AudioPlayer.Instance.Play(new AudioParms(sound.soundName).Type(AudioType.Sound).Delay(sound.delay), null);
    }

    public virtual void OnAnimationEvent(TrackEntry? trackEntry, string? e)
    {
        if (trackEntry == null || e == null)
            return;
        if (isPlayActionSound && e == BattleDataSystemUtils.RoleSoundEventName)
            PlayActionSound(trackEntry.AnimationName);
        _aniPlayEventCallBack?.Invoke(e);
    }

    /// <summary>Only in a battle, where a clip that is decoded at its first play would hold up a blow.</summary>
    private void PreloadWarriorSounds()
    {
        if (!BattleDataSystemUtils.IsBattleFight || Settings.soundOff)
            return;
        foreach (WarriorSound sound in warriorSound?.warriorSounds ?? [])
            RoutineProxy.Start(AudioPlayer.Instance.LoadAudio(sound.soundName));
    }

    private void PlayActionSound(string actionName)
    {
        if (Settings.soundOff || HeroHid == 0
            || !BattleDataSystemUtils.CheckHasHeroSound(StringUtils.Format(BattleDataSystemUtils.HeroAudioCheckPath, HeroHid, actionName)))
        {
            return;
        }

        UnloadActionSound();
        string path = StringUtils.Format(ActionSoundPath, HeroHid, actionName);
        _actionSoundLoad = RoutineProxy.Start(ObjectUtils.LoadAudioClipRes(path, request =>
        {
            currentAudioRequest = request;
            if (request.asset is not SoundClip clip || RoleObj == null)
                return;
            var source = RoleObj.GetOrAdd<SoundSource>();

            // Or the last sound would come again whenever the figure is shown again.
            source.PlayWhenEnabled = false;
            source.Clip = clip;
            source.Play();
        }));
    }

    private void UnloadActionSound()
    {
        RoutineProxy.Stop(_actionSoundLoad);
        currentAudioRequest?.Unload();
        currentAudioRequest = null;
    }
}
