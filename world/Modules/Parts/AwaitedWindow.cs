using System.Collections;

/// <summary>Opens a window whose end somebody waits for. The window manager calls nobody back when a template cannot be loaded.</summary>
public static class AwaitedWindow
{
    /// <param name="onFailure">Called instead of <paramref name="onClose"/> when the window never opens, unless a logout is why.</param>
    public static void Open(string id, ParamDataBusFull data, Action<object?>? onClose, Action onFailure)
    {
        RoutineProxy.StartWithoutStop(Opening());

        IEnumerator Opening()
        {
            bool hasOpened = false;
            yield return UIManagerNew.Instance.OpenWin(PanelType.NORMAL, id, _ => hasOpened = true, onClose, data, UIManagerNew.NoLevel);
            if (!hasOpened && G.S.DataSystem.Get(UserDataKey.uid) != null)
                onFailure();
        }
    }
}
