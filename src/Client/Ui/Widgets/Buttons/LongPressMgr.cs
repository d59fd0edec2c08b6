using Engine;
using Engine.Scene;
using Engine.Time;

/// <summary>Puts long presses on scene objects, and suspends them by handle.</summary>
public sealed class LongPressMgr : Singleton<LongPressMgr>
{
    private static readonly Dictionary<int, LongPressButton> pressedDict = [];
    private static int regesiterIndex;

    static LongPressMgr() => GameLoop.Resetting += () =>
    {
        pressedDict.Clear();
        regesiterIndex = 0;
    };

    /// <summary>Answers a handle, or 0 without a target. Earlier callbacks of the same object stay; the later settings apply.</summary>
    public int RegesiterLongPress(SceneObject? targetBtn, float duration, Action? callBack, bool isLooped, bool startInvoke)
    {
        if (targetBtn == null)
            return 0;

        LongPressButton button = targetBtn.GetOrAdd<LongPressButton>();
        button.LongPressDuration = duration;
        button.isLooped = isLooped;
        button.isStartInvoke = startInvoke;
        button.frameCount = (int)(duration / GameClock.FixedStepLength);
        button.OnLongPress += callBack;
        ForgetDestroyed();
        pressedDict[++regesiterIndex] = button;
        return regesiterIndex;
    }

    public void ActivePressBtnByIndex(bool stopped, int index)
    {
        if (pressedDict.TryGetValue(index, out LongPressButton? button) && button != null)
            button.Stopped = stopped;
    }

    /// <summary>A destroyed button would keep its whole window from the collector.</summary>
    private static void ForgetDestroyed()
    {
        foreach (var (handle, button) in pressedDict)
        {
            if (button == null)
                pressedDict.Remove(handle);
        }
    }
}
