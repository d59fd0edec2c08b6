using Engine.Skeletons;

// Every animation that is asked for waits in a list, and the weightiest of them plays.
public partial class RoleWarrior
{
    /// <summary>An animation with this in its name holds its last pose until it is told to end.</summary>
    private const string HoldsAtEnd = "_notime";

    private static readonly Predicate<AnimationWeight> HasWeight = entry => entry.weight != 0;

    private readonly List<AnimationWeight> animationWeights = [];
    private Action<string>? _aniPlayCompleteCallBack;
    private Action<string>? _aniPlayEventCallBack;

    /// <summary>The speed last asked for; a model that is loading or frozen takes it up afterwards.</summary>
    public float CurrentTimeScale { get; set; } = 1;

    /// <summary>A frozen model stands still and takes no new animations.</summary>
    public bool IsFreeze { get; set; }

    private string? PlayingName => SkeletonGraphic?.Player?.Current(0)?.AnimationName;

    public static int GetWeight(string aniName) => aniName.ToLowerInvariant() switch
    {
        RoleActionAniNames.STUN => 9,
        RoleActionAniNames.WALK or "jump_1" or "jump_2" or "blink_in" or "blink_out" or "walk_notime1" or "walk_notime2" => 8,
        RoleActionAniNames.ATTACK or "attack2" => 7,
        RoleActionAniNames.SKILL_1 or RoleActionAniNames.SKILL_2 => 6,
        RoleActionAniNames.APPEAR => 5,
        RoleActionAniNames.DIE => 4,
        RoleActionAniNames.HELPDEFEND => 3,
        RoleActionAniNames.HIT => 2,
        RoleActionAniNames.IDLE2 => 1,
        _ => 0,
    };

    /// <param name="callBack">Gets the name of each animation that completes, in lower case.</param>
    public void SetAniCompleteCallBack(Action<string>? callBack) => _aniPlayCompleteCallBack = callBack;

    public void SetAniEventCallBack(Action<string>? callBack) => _aniPlayEventCallBack = callBack;

    public virtual void SetTimeScale(float timeScale)
    {
        CurrentTimeScale = timeScale;
        SkeletonGraphic?.RunAt(IsFreeze ? 0 : timeScale);

        // Or the effects that go with the animation would run away from it.
        _upperEffect.RunAt(timeScale);
        _lowerEffect.RunAt(timeScale);
    }

    public void ChangeAniState(bool isStop)
    {
        IsFreeze = isStop;
        SkeletonGraphic?.RunAt(isStop ? 0 : CurrentTimeScale);
    }

    /// <summary>Adds an animation to the list; a stunned or frozen model takes none.</summary>
    public void PlayAnimation(string? animationName, bool loop)
    {
        if (animationName == null || SkeletonGraphic == null || IsFreeze || GetAnimationIndex(RoleActionAniNames.STUN) >= 0)
            return;
        if (GetAnimationIndex(animationName) < 0)
            animationWeights.Add(new AnimationWeight(animationName, GetWeight(animationName), loop));
        CheckAndPlayMaxPriority();
    }

    /// <summary>The same, unless it is playing already or the model lacks it.</summary>
    public void PlayAnimationNotRepeat(string? animationName, bool loop)
    {
        if (PlayingName != animationName && SkeletonGraphic?.Data?.FindAnimation(animationName) != null)
            PlayAnimation(animationName, loop);
    }

    /// <summary>Ends an animation that does not loop.</summary>
    public void BackIdleOrFadeOut(string? aniName)
    {
        int index = GetAnimationIndex(aniName);
        if (index >= 0 && !animationWeights[index].isLoop)
            animationWeights.RemoveAt(index);
        CheckAndPlayMaxPriority();
    }

    /// <summary>Ends any animation, and with it all others that have a weight.</summary>
    public void RemoveAnimationWeight(string? aniName)
    {
        if (GetAnimationIndex(aniName) >= 0)
            animationWeights.RemoveAll(HasWeight);
        CheckAndPlayMaxPriority();
    }

    /// <summary>Ends that animation alone, whether it loops or not.</summary>
    private protected void DropAnimation(string? aniName)
    {
        int index = GetAnimationIndex(aniName);
        if (index < 0)
            return;

        animationWeights.RemoveAt(index);
        CheckAndPlayMaxPriority();
    }

    public void ClearAnimationWeights() => animationWeights.Clear();

    public int GetAnimationIndex(string? animationName)
    {
        for (int index = 0; index < animationWeights.Count; index++)
        {
            if (animationWeights[index].aniName == animationName)
                return index;
        }
        return -1;
    }

    /// <summary>Of equal weights the earlier wins. A winner that does not loop begins anew even when it is playing.</summary>
    public void CheckAndPlayMaxPriority()
    {
        if (animationWeights.Count == 0)
        {
            PlayAnimation(RoleActionAniNames.IDLE, loop: true);
            return;
        }

        AnimationWeight winner = animationWeights[0];
        foreach (AnimationWeight entry in animationWeights)
        {
            if (entry.weight > winner.weight)
                winner = entry;
        }
        SetCurrentPlayingAni(winner);
    }

    public virtual void OnAnimationComplete(TrackEntry? entry)
    {
        if (entry == null)
            return;
        string name = entry.AnimationName.ToLowerInvariant();
        if (!name.Contains(HoldsAtEnd))
            BackIdleOrFadeOut(entry.AnimationName);
        _aniPlayCompleteCallBack?.Invoke(name);
    }

    /// <summary>Is told of every animation that really starts.</summary>
    [ForScripts]
    public virtual void PlayRealAniByName(string aniName)
    {
    }

    private void SetCurrentPlayingAni(AnimationWeight winner)
    {
        if (SkeletonGraphic is not { Player: { } player, Data: { } data } || (winner.isLoop && PlayingName == winner.aniName))
            return;

        PlayRealAniByName(winner.aniName);
        data.DefaultMix = 0;
        player.Play(0, winner.aniName, winner.isLoop);
        PlayWarriorAdditionSpine(winner.aniName);
    }

    /// <summary>An animation that has been asked for.</summary>
    public record struct AnimationWeight(string aniName, int weight, bool isLoop)
    {
        public void Dispose() => aniName = "";
    }
}
