using System.Collections;
using Engine.Input;
using Engine.Time;
using Engine.Tweening;

/// <summary>A screen that shows a fight. It fades through black, and decides for itself what the back key does.</summary>
public abstract class ArenaWindow : ScreenWindow, IBackKeyHandler
{
    protected const float FadeSeconds = 0.25f;

    /// <summary>Clicks that follow one another sooner belong together.</summary>
    private const float BetweenClicks = 0.4f;

    protected override string[] Keys => [];

    public abstract void OnBackKey();

    /// <summary>Fades the black cover out, however long the first picture below it takes.</summary>
    protected static Tween Uncover(Graphic dark) => dark.TweenAlpha(0, FadeSeconds).Smooth();

    /// <summary>
    /// Fades the black cover out, and closes the window once the player has stopped clicking: a click too many on its last button must
    /// not meet what lies below.
    /// </summary>
    protected IEnumerator FadeOutAndClose(Graphic dark)
    {
        Tween fade = Uncover(dark);
        float lastClick = float.MinValue;
        while (fade.IsPlaying || GameClock.RealNow < lastClick + BetweenClicks)
        {
            if (Pointer.WentDown)
                lastClick = GameClock.RealNow;
            yield return null;
        }
        sceneObject.Get<UIWin>()!.Close(null);
    }
}
