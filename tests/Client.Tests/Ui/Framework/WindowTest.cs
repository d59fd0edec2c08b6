/*
 * Puts up a window stage and steps until its loading is done, so that a derived test begins on a
 * ready stage. The two listeners are added after that: IsBlocked keeps the last flag the block
 * event carried, and StackChanges counts panel changes from then on. Begin starts the opening of a
 * window as a routine, and Open builds on it by stepping until that routine has ended.
 */
using Engine.Routines;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

/// <summary>Base of tests that open windows on a <see cref="WindowStage"/>.</summary>
public abstract class WindowTest : ClientTest
{
    private protected WindowTest()
    {
        Stage = new WindowStage();
        StepUntil(() => Stage.Loading.IsDone);
        EventCenter.AddListener(EventNames.UIPanelBlock, blocks => IsBlocked = (bool)blocks!);
        EventCenter.AddListener(EventNames.CurrentShowPanelChanged, _ => StackChanges++);
    }

    /// <summary>The scrolling tips on the screen, from the lowest up.</summary>
    internal static string[] Tips =>
        [.. SceneObject.FindAll<CommonScrollingTipsItem>().OrderBy(item => item.Transform.LocalPosition.Y).Select(TextOf)];

    private protected static UIManagerNew Manager => UIManagerNew.Instance;

    private protected WindowStage Stage { get; }

    private protected bool IsBlocked { get; private set; }

    private protected int StackChanges { get; set; }

    private protected static string TextOf(Component holder) => holder.GetBelow<Text>()!.Content;

    /// <summary>
    /// Sums over the requests with this path, so an id that was never requested gives 0.
    /// </summary>
    private protected static int ReferencesOf(string id) => GameAssets.Requests.Where(r => r.path == id).Sum(r => r.ReferencedCount);

    private protected static RoutineHandle Begin(string id, PanelType type = PanelType.NORMAL, Action<object?>? onClose = null) =>
        RoutineProxy.StartWithoutStop(Manager.OpenWin(type, id, null, onClose, null, UIManagerNew.NoLevel))!;

    private protected static UIWin Open(string id, PanelType type = PanelType.NORMAL, Action<object?>? onClose = null)
    {
        RoutineHandle opening = Begin(id, type, onClose);
        StepUntil(() => opening.IsDone);
        return Manager.GetWinInstance(id)!;
    }

    /// <summary>
    /// Steps until the tips object is found in the scene, as initializing alone does not promise
    /// it.
    /// </summary>
    private protected static void LoadTips()
    {
        GlobalScrollingTips.Instance.Initialize();
        StepUntil(() => SceneObject.FindFirst<UIGlobalScrollingTips>() != null);
    }
}
