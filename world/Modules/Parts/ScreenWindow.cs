using System.Collections;
using Engine.Graphics;
using Engine.Time;

/// <summary>
/// A window that fills the screen. What it shows is loaded when it opens, so it stays behind clouds, in the dark or unseen until
/// <see cref="WaitUntilLoaded"/> has ended.
/// </summary>
public abstract class ScreenWindow : LivePart
{
    /// <summary>What has not come by then, from a slow host say, appears whenever it does.</summary>
    private const float MostSeconds = 3;

    /// <summary>Whether something is still on its way without which the screen has a hole.</summary>
    protected abstract bool IsLoading { get; }

    protected IEnumerator WaitUntilLoaded()
    {
        float deadline = GameClock.RealNow + MostSeconds;
        while (IsLoading && GameClock.RealNow < deadline)
            yield return null;

        // Sending the pictures takes time, which the next frame makes up for: what uncovers the screen would jump in it.
        Picture.Preload(sceneObject);
        yield return null;
        yield return null;
    }
}
