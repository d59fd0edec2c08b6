/*
 * Each drag item reports through two callbacks that store its local position in a pair of fields,
 * from which the debug labels are built. The start is taken when the item is enabled, not when a
 * drag begins, so successive drags add up.
 */
using System.Numerics;
using Engine.Scene;

/// <summary>A designer's tool: prints where the guide's dialog, hand and bubble stood, and where they have been dragged.</summary>
public sealed class GuideTestControll : Component
{
    public GuideTestDragItem? dialogDragItem, bobbleDragItem, handDragItem;

    /// <summary>
    /// The later places stay zero until a first drag ends.
    /// </summary>
    private Vector3 handDragBefore, handDragLater, bobbleDragBefore, bobbleDragLater, dialogDragBefore, dialogDragEnd;

    public override void Created()
    {
        Watch(dialogDragItem, place => dialogDragBefore = place, place => dialogDragEnd = place);
        Watch(bobbleDragItem, place => bobbleDragBefore = place, place => bobbleDragLater = place);
        Watch(handDragItem, place => handDragBefore = place, place => handDragLater = place);
    }

    public override void DebugLabels(List<string> lines)
    {
        Describe(lines, "引导员", dialogDragBefore, dialogDragEnd);
        Describe(lines, "手", handDragBefore, handDragLater);
        Describe(lines, "气泡", bobbleDragBefore, bobbleDragLater);
    }

    /// <summary>
    /// Assigns the callbacks instead of adding them, so a second watcher would replace the first. A
    /// missing item leaves its places at zero.
    /// </summary>
    private static void Watch(GuideTestDragItem? item, Action<Vector3> before, Action<Vector3> after)
    {
        if (item == null)
            return;

        item.onBeginDrag = () => before(item.Transform.LocalPosition);
        item.onEndDrag = () => after(item.Transform.LocalPosition);

        // The item may have been enabled before this tool was made.
        item.onBeginDrag();
    }

    private static void Describe(List<string> lines, string what, Vector3 before, Vector3 after)
    {
        lines.Add($"{what}拖拽前坐标：{before}");
        lines.Add($"{what}拖拽后坐标：{after}");
        // From (10, 20, 0) to (15, 18, 0) this prints the offset (5, -2, 0).
        lines.Add($"{what}拖拽后坐标-原始坐标：{after - before}");
    }
}
