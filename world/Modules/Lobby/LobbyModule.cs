using System.Collections;

/// <summary>The lobby and the windows that open from it.</summary>
public sealed class LobbyModule
{
    public const string HeroesId = "Windows/Heroes/UIHeroes";
    public const string BackpackId = "Windows/Backpack/UIBackpack";
    public const string ChatId = "Windows/Chat/UIChat";
    public const string NoticesId = "Windows/Notices/UINotices";

    /// <summary>Whether a fight fills the screen, or is about to.</summary>
    public static bool IsFighting => Battles.IsPlaying || UIManagerNew.Instance.IsWinOpened(RehearsalWindow.Id);

    // The filter lets everything pass until its lists have loaded, which its first use sets off.
    public void __Init() => _ = SystemUtil.filterWord;

    /// <summary>
    /// Follows a link: opens another window, and then closes the one that it stood in. The other way round the lobby would shine through.
    /// </summary>
    public static void Leave(SceneObject window, string forId, ParamDataBusFull? data = null)
    {
        UIWin left = window.Get<UIWin>()!;
        MoveBelowNext(left);
        UIManager.OpenWinDirectlyWithOpen(forId, null, data, _ => RoutineProxy.Start(CloseBehind(left, forId)));
    }

    /// <summary>Moves the window into the layer of the tabs' windows. From its own it would hide how one of these opens.</summary>
    private static void MoveBelowNext(UIWin window)
    {
        window.Get<DynamicCanvasSortOrder>()!.UnAfterParentSet();
        var layout = window.Get<CanvasLayout>()!;
        layout.layer = BaseLayout.Layer.Scene;
        layout.UpdateValue();
    }

    private static IEnumerator CloseBehind(UIWin left, string nextId)
    {
        while (UIManagerNew.Instance.GetWinInstance(nextId)?.Get<CanvasGroup>() is { Alpha: < 1 })
            yield return null;

        // The player may have closed it meanwhile.
        if (left != null && left.IsOpened)
            left.Close();
    }
}
