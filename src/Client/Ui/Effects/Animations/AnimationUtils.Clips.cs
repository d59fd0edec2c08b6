/*
 * Starts, stops and resumes the clips of a ClipPlayer by name. The starting methods all end in the
 * private Play, which answers the animated object only when the player has the clip; callbacks are
 * handed on only then, so a failed start does not touch those set before. StopAnima and
 * Continueplaying work as a pair: the time that the first returns is what the second takes as its
 * playtime.
 */
using Engine.Animation;
using Engine.Scene;

// Clips played by name. Times are shares of the clip's length.
public static partial class AnimationUtils
{
    /// <summary>A clip that is playing goes on.</summary>
    public static void PlayAnima(
        ClipPlayer? component, string? clipName,
        Action? onComplete = null, Action? completeEnd1 = null, Action? completeEnd2 = null, Action? completeEnd3 = null)
    {
        // The owner also comes back when the clip was already running, so the callbacks are handed
        // on even though nothing was started.
        if (Play(component, clipName, restart: false) is { } obj)
            Bind(obj, onComplete, completeEnd1, completeEnd2, completeEnd3);
    }

    /// <summary>Always from the clip's beginning.</summary>
    public static void PlayAnimationNormal(
        ClipPlayer? component, string? clipName,
        Action? onComplete = null, Action? completeEnd1 = null, Action? completeEnd2 = null, Action? completeEnd3 = null)
    {
        if (Play(component, clipName, restart: true) is { } obj)
            Bind(obj, onComplete, completeEnd1, completeEnd2, completeEnd3);
    }

    /// <summary>Always from the clip's beginning; the callbacks get the animated object.</summary>
    public static void PlayAnimationNormal(
        ClipPlayer? component, string? clipName, Action<SceneObject>? onComplete,
        Action<SceneObject>? completeEnd1 = null, Action<SceneObject>? completeEnd2 = null, Action<SceneObject>? completeEnd3 = null)
    {
        if (Play(component, clipName, restart: true) is { } obj)
            BindSlots(obj, onComplete, completeEnd1, completeEnd2, completeEnd3);
    }

    public static void PlayAnima(
        SceneObject sender, string? clipName,
        Action? onComplete = null, Action? completeEnd1 = null, Action? completeEnd2 = null, Action? completeEnd3 = null) =>
        PlayAnima(sender.Get<ClipPlayer>(), clipName, onComplete, completeEnd1, completeEnd2, completeEnd3);

    public static void PlayAnimaNormal(
        SceneObject sender, string? clipName,
        Action? onComplete = null, Action? completeEnd1 = null, Action? completeEnd2 = null, Action? completeEnd3 = null) =>
        PlayAnimationNormal(sender.Get<ClipPlayer>(), clipName, onComplete, completeEnd1, completeEnd2, completeEnd3);

    /// <summary>
    /// A null sender is passed on as a null player, which Play turns down, so neither a clip nor a
    /// callback is touched.
    /// </summary>
    public static void PlayAnimaNormalWithSceneobject(
        SceneObject? sender, string? clipName, Action<SceneObject>? onComplete = null,
        Action<SceneObject>? completeEnd1 = null, Action<SceneObject>? completeEnd2 = null, Action<SceneObject>? completeEnd3 = null) =>
        PlayAnimationNormal(
            sender == null ? null : sender.Get<ClipPlayer>(), clipName, onComplete, completeEnd1, completeEnd2, completeEnd3);

    /// <summary>Answers the time at which the clip stopped, for <see cref="Continueplaying"/>; 0 when nothing was playing.</summary>
    public static float StopAnima(ClipPlayer? component, string? clipName, Action? onComplete = null)
    {
        float time = 0;
        // IsPlaying asks about the whole player, not the named clip: while another clip runs, a
        // known clipName still gets through, and its own time is answered.
        if (component != null && component.IsPlaying && component[clipName] is { } state)
        {
            // The callback runs before the time is read and the clip stopped, so it still finds
            // the clip as it was, and a change that it makes to the time shows in the result.
            onComplete?.Invoke();
            // Read before the stop, so that the result does not depend on what stopping does to
            // the clip's time.
            time = state.Time;
            component.Stop(clipName);
        }

        Debug.Log($"我从第几秒开始暂停====={time}");
        return time;
    }

    /// <inheritdoc cref="StopAnima(ClipPlayer?, string?, Action?)"/>
    public static float StopAnima(SceneObject sender, string? clipName, Action? onComplete = null)
    {
        // Without a player the answer is 0 and onComplete is not called.
        float time = sender.Get<ClipPlayer>() is { } player ? StopAnima(player, clipName, onComplete) : 0;
        Debug.Log($"1111我从第几秒开始继续====={time}");
        return time;
    }

    /// <summary>Plays on from that time and calls back at once, unless any clip is playing.</summary>
    public static void Continueplaying(SceneObject sender, string? clipName, float playtime, Action? onComplete = null)
    {
        if (sender.Get<ClipPlayer>() is not { } player)
            return;

        // A running clip, whichever it is, holds back both the resumption and the callback.
        if (!player.IsPlaying)
        {
            // An unknown clip skips only the playing; onComplete is still called.
            if (player[clipName] is { } state)
            {
                // A stop at 0.4 of the clip gives playtime 0.4, which is put into the state before
                // Play so that the clip goes on from there.
                state.Time = playtime;
                player.Play(clipName);
            }

            onComplete?.Invoke();
        }

        Debug.Log($"我从第几秒开始继续====={player[clipName]?.Time ?? 0}");
    }

    /// <summary>
    /// Without a player the left side is null, which is not equal to true, so the answer is false.
    /// </summary>
    public static bool IsPlayingAnima(SceneObject sender, string? clipName) => sender.Get<ClipPlayer>()?.IsPlayingClip(clipName) == true;

    /// <summary>Answers the animated object; null without such a clip.</summary>
    private static SceneObject? Play(ClipPlayer? player, string? clipName, bool restart)
    {
        if (player == null || !player.Has(clipName))
            return null;

        // Stopping makes the next test find the clip idle, so that Play begins it anew. Without
        // restart, a running clip passes both tests untouched.
        if (restart && player.IsPlayingClip(clipName))
            player.Stop(clipName);
        if (!player.IsPlayingClip(clipName))
            player.Play(clipName);
        return player.Owner;
    }
}
