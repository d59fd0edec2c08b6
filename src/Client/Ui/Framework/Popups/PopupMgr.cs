/*
 * Queues popups handed to Park and destroys them later from EachFrame, at most one a sweep.
 * Popup.Show withdraws its popup through OnPopupShow. Apart from the queue, it holds a flag for
 * active popups and reports its changes.
 */
using Engine;
using Engine.Scene;
using Engine.Time;

/// <summary>Keeps closed popup windows for a while, in case a script shows one again, and destroys the oldest of them.</summary>
public sealed class PopupMgr : Component
{
    public const int maxCacheCount = 2;
    public const float maxCacheTime = 20;

    private const int FramesBetweenSweeps = 31;

    // Oldest first.
    private readonly List<(Popup Popup, float Since)> _willDestoryPopups = [];

    static PopupMgr() => GameLoop.Resetting += () => Instance = null;

    public static PopupMgr? Instance { get; set; }

    public Action<bool>? OnPopupActive { get; set; }

    /// <summary>Whether any popup is active, as far as scripts have told.</summary>
    public bool PopupActive { get; private set; }

    public override void Created() => Instance = this;

    public override void EachFrame()
    {
        if (GameClock.Frame % FramesBetweenSweeps != 0)
            return;

        // Goes first, so that destroyed popups neither count towards the limit nor get their Owner
        // read below.
        _willDestoryPopups.RemoveAll(static entry => entry.Popup == null);
        // With three parked, the oldest goes whatever its age; with one or two, only after more
        // than 20 seconds.
        if (_willDestoryPopups is [var oldest, ..]
            && (_willDestoryPopups.Count > maxCacheCount || GameClock.Now - oldest.Since > maxCacheTime))
        {
            _willDestoryPopups.RemoveAt(0);
            Destroy(oldest.Popup.Owner);
        }
    }

    public override void Destroying() => _willDestoryPopups.Clear();

    public void OnPopupShow(Popup popup) => _willDestoryPopups.RemoveAll(entry => entry.Popup == popup);

    public void SetActiveCount(int activeCount) => SetPopupActive(activeCount > 0);

    public void SetPopupActive(bool value)
    {
        if (PopupActive == value)
            return;
        PopupActive = value;
        OnPopupActive?.Invoke(value);
    }

    internal void Park(Popup popup)
    {
        // Parking again keeps the first time and place in the queue.
        if (!_willDestoryPopups.Exists(entry => entry.Popup == popup))
            _willDestoryPopups.Add((popup, GameClock.Now));
    }
}
