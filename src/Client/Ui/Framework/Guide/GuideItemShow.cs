using System.Collections;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Fades a decoration of the guide in after a wait, such as the hand for a player who hesitates.</summary>
public sealed class GuideItemShow : Component
{
    public CanvasGroup? targetObj;

    /// <summary>Seconds. Until <see cref="SetWaitShowTimeAndFadeInTime"/> has been called, the wait is one frame.</summary>
    public float targetWaitShowTime = 4, targetFadeInTime = 1;

    private Wait? waitSeconds;
    private RoutineHandle? cortinue;

    public override void Destroying() => RoutineProxy.Stop(cortinue);

    public override void Discarded() => Destroying();

    public void SetWaitShowTimeAndFadeInTime(float waitShowTime, float fadeInTime)
    {
        targetWaitShowTime = waitShowTime;
        targetFadeInTime = fadeInTime;
        waitSeconds = Yielders.GetWaitForSeconds(waitShowTime);
    }

    /// <summary>Starts the wait anew.</summary>
    public void Fade()
    {
        if (targetObj == null)
            return;

        RoutineProxy.Stop(cortinue);
        cortinue = RoutineProxy.Start(Show());
    }

    /// <summary>Hides the decoration, or keeps it from coming.</summary>
    public void Deactive()
    {
        if (targetObj == null)
            return;

        RoutineProxy.Stop(cortinue);
        Tween.KillAllOn(targetObj);
        cortinue = null;
        targetObj.Alpha = 0;
        targetObj.Owner.Active = false;
    }

    private IEnumerator Show()
    {
        yield return waitSeconds;
        if (targetObj == null)
            yield break;

        targetObj.Owner.Active = true;
        targetObj.TweenAlpha(1, targetFadeInTime);
    }
}
