using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Routines;
using glib;

/// <summary>
/// The settings of every battle, which scripts may overwrite at any time, and what is looked up in them; in its other files, the
/// access to battle records and to the lists of the heroes' own effects and sounds.
/// </summary>
public static partial class BattleDataSystemUtils
{
    // Keys of the session's data, and an event.
    public const string MainLobbyFight = "MainLobbyFight";
    public const string BattleSpeedKey = "currentTimeLineSpeed";
    public const string RecordGuildBossDamage = "RecordGuildBossDamage";
    public static string BattleFight = "BigBattleFight";
    public static string WarriorBuffChange = "WarriorBuffChange-{0}";
    public static string BattleHpDamageChangedHero = "BattleHpDamageChangedHero";

    // Where assets lie, and what things in them are called.
    public static string HeroModelPath = "Heros/{0}/model";
    public static string HeroEffectPath = "HeroEffects/{0}_{1}_{2}/prefab";
    public static string HeroEffectCheckPath = "{0}_{1}_{2}";
    public static string HeroAudioCheckPath = "{0}_{1}";
    public static string BuffResPath = "Buffs/{0}/prefab";
    public static string BuffShieldResPath = "Buffs/buff_hudun/prefab";
    public static string soulStateSpineMatPath = "Common/SpineSouleMaterial/Prefabs/mat";
    public static string freezeStateSpineMatPath = "Common/SpineFreezeMaterial/Prefabs/mat";
    public static string BuffAppearAniName = "1";
    public static string BuffContinueAniName = "2";
    public static string BuffDisappearAniName = "3";
    public static string RoleSoundEventName = "sound";
    public static string BattleSortingLayer = Utils.GameLayer;
    public static string[] pointMessages = ["center", "down", "top", "behind", "front"];
    public static string[] BGWarBattleLoops = ["BG_War_Battle_Loop01.ogg", "BG_War_Battle_Loop02.mp3", "BG_War_Battle_Loop03.mp3"];

    // The five speeds; an index of the first table fits the other three.
    public static float[] battleSpeeds = [1.5f, 2.2f, 4, 8, 12];
    public static float[] battleAnimatorSpeeds = [1, 1.466f, 2.666f, 5.333f, 7.999f];
    public static float[] battleAudioPitchs = [1, 1.466f, 2.666f, 5.333f, 7.999f];
    public static float[] battleParticleSpeeds = [1, 1.466f, 2.666f, 5.333f, 7.999f];
    public static float BattleX1Speed = 1.5f, BattleX2Speed = 2.2f;
    public static float BattleX1AnimatorSpeed = 1, BattleX2AnimatorSpeed = 1.466f;
    public static float BattleX1AudioPitch = 1, BattleX2AudioPitch = 1.466f;
    public static float BattleX1_ParticleSpeed = 1, BattleX2_ParticleSpeed = 2;

    // By pair of places: 1 and 4, 2 and 5, 3 and 6. The last pair is nearest to the viewer.
    public static float[] bigWarriorScales = [0.35f, 0.37f, 0.39f];
    public static float[] smallWarriorScales = [0.184f, 0.188f, 0.192f];
    public static int[] bigWarriorLayers = [100, 200, 300];
    public static float bigMaxScale = 0.39f;

    // Distances.
    public static Vector3 BattleModeAnimationThanTopVelocity;
    public static Vector2 ShieldRectInitPos = new(0, -7);
    public static float BattleDefendDisVelocity = 30;
    public static float BattleMoveDetla_Y = 0.01f;

    /// <summary>Shrinks moves and offsets outside the full battle scene.</summary>
    public static float levelVelocity = 0.63f;

    // Seconds.
    public static float BattleDefendDisBackDuration = 0.1f;
    public static float aidWarriorMoveTime = 0.2f;
    public static float BattleShowRoleOnInitInvokeTime = 0.3f;
    public static float ContainerRoleCanvasFadeInTime = 0.15f;
    public static float ContainerRoleCanvasFadeOutTime = 0.5f;
    public static float ContainerRoleBloodBarFadeInTime = 0.5f;
    public static float CreateStageEffectFirstWaitTime = 0.3f;
    public static float CreateStageEffectSecondWaitTime = 0.3f;
    public static float CreateStageEffectThirdWaitTime = 0.5f;
    public static float createWarriorSeconds = 0.07f;

    // The combo counter and the black mask.
    public static uint DoubleBattleLowCount = 1;
    public static int DoubleBattleLowDamage;
    public static float DisableDoubleDamageTime = 1;
    public static float DoubleBattlePlayDisappearWaitTime = 1.5f;
    public static float blackMaskFadeInValue = 0.7f;
    public static float blackMaskFadeInTime = 0.2f;
    public static float blackMaskFadeOutTime = 0.2f;

    // Frames and rounds.
    public static int skillFrameVelocity = 15;
    public static int battleCombineShowNameDelayFrame = 120;
    public static int soulStateRoundCount = 2;
    public static int MaxLevelFightRound = 30;

    /// <summary>Shared by the warriors of one battle once the first of them has loaded it.</summary>
    public static Material? soulNormalMaterial, freezeNormalMaterial;

    /// <summary>The windows that hold the lobby's fight still.</summary>
    public static Dictionary<string, bool>? freezeDicts;

    private static Wait? _delayInitSkillWaiter;

    static BattleDataSystemUtils() => GameLoop.Resetting += () =>
    {
        soulNormalMaterial = null;
        freezeNormalMaterial = null;
        heroEffectDatas = null;
        heroActionSoundDatas = null;
        freezeDicts = null;
    };

    /// <summary>Whether the full battle scene is showing a record.</summary>
    public static bool IsBattleFight => G.S.DataSystem.Get(BattleFight) is true;

    /// <summary>0 for a time scale that is not one of the five.</summary>
    public static int GetBattleSpeedIndex(float timeScale) => Math.Max(Array.IndexOf(battleSpeeds, timeScale), 0);

    public static float GetBattleSpeedByIndex(int index) => Entry(battleSpeeds, index, BattleX1Speed);

    public static float GetBattleAnimatorSpeedByIndex(int index) => Entry(battleAnimatorSpeeds, index, BattleX1AnimatorSpeed);

    public static float GetBattleAudioPitchByIndex(int index) => Entry(battleAudioPitchs, index, BattleX1AudioPitch);

    public static float GetBattleParticleSpeedByIndex(int index) => Entry(battleParticleSpeeds, index, BattleX1_ParticleSpeed);

    public static float GetBlackMaskFadeInTimeByBatlteTimeScale() => BlackMaskFadeTime(blackMaskFadeInTime);

    public static float GetBlackMaskFadeOutTimeByBatlteTimeScale() => BlackMaskFadeTime(blackMaskFadeOutTime);

    /// <summary>How much smaller a warrior of that scale is than in the full battle scene.</summary>
    public static float GetScaleFactorBySmallScale(float smallScale)
    {
        if (smallWarriorScales[^1] < smallScale)
            return 1;
        int pair = Array.IndexOf(smallWarriorScales, smallScale);
        return pair >= 0 && smallWarriorScales.Length == bigWarriorScales.Length ? smallScale / bigWarriorScales[pair] : 0.5f;
    }

    public static float GetWarriorScaleByPos(bool isBigger, uint pos) =>
        Entry(isBigger ? bigWarriorScales : smallWarriorScales, Formation.PairOf(pos), 0);

    public static int GetWarriorLayerByPos(uint pos)
    {
        if (!Formation.IsPlace(pos))
            return 0;
        int layer = Entry(bigWarriorLayers, Formation.PairOf(pos), 0);
        return (IsBattleFight ? layer : layer / 10) + (Formation.IsBehind(pos) ? 1 : 0);
    }

    /// <summary>One of several equal shares of a change; the last takes the remainder.</summary>
    public static int GetSettleTargetByIndex(object? actionDef, int hpDelta, int index, int count)
    {
        if (count == 0)
            return 0;
        int share = hpDelta / count;
        return index < count - 1 ? share : hpDelta - share * index;
    }

    public static Wait GetDelayInitSkillWaiter() => _delayInitSkillWaiter ??= Wait.Seconds(0.5f);

    public static bool IsWarBattleLoopMusic(string? audioName) => !string.IsNullOrEmpty(audioName) && BGWarBattleLoops.Contains(audioName);

    /// <summary>
    /// Notes that a window covers the lobby's fight, or has stopped to, and tells those who watch <see cref="MainLobbyFight"/>.
    /// </summary>
    public static void SetMainLobbyDataSystem(string winId, bool isFreeze)
    {
        freezeDicts ??= [];
        if (isFreeze)
            freezeDicts[winId] = true;
        else
            freezeDicts.Remove(winId);
        G.S.DataSystem.SetDontInvoke(MainLobbyFight, freezeDicts);
        G.S.DataSystem.InvokeActive(MainLobbyFight);
    }

    private static T Entry<T>(T[] table, int index, T otherwise) => index >= 0 && index < table.Length ? table[index] : otherwise;

    // A line through 0.2 s at normal speed and 0.1 s at double speed; beyond that the mask switches at once.
    private static float BlackMaskFadeTime(float whilePaused)
    {
        float timeScale = BattleRecordPlayerTimelineContext.TimeScale;
        return timeScale == 0 ? whilePaused : Math.Max(0.4145f - 0.143f * timeScale, 0);
    }
}
