using Engine.Scene;
using Engine.UI;

/// <summary>Beside a scroll view of three pages: each swipe turns one page, by way of the view's bar.</summary>
public sealed class RecruitMove : Component, IDragBegin, IDrag, IDragEnd
{
    private const int LastPage = 2;

    /// <summary>The arrows.</summary>
    public SceneObject? left, right;
    public ScrollBar? sb;

    /// <summary>The strip that the view moves.</summary>
    public SceneObject? go;

    /// <summary>The page, from 0.</summary>
    public int number;

    private float one;
    private bool isok;

    /// <summary>Raised with the new page.</summary>
    public TestClickEvent OnNum { get; } = new();

    public override void Destroying() => OnNum.RemoveAll();

    /// <summary>Shows the arrows that lead somewhere.</summary>
    public void btn()
    {
        left?.Active = number != 0;
        right?.Active = number != LastPage;
    }

    public void OnBeginDrag(PointerEvent eventData)
    {
        if (go != null)
            one = go.Transform.LocalPosition.X;
    }

    public void OnDrag(PointerEvent eventData)
    {
        if (go != null && one != 0)
            isok = go.Transform.LocalPosition.X >= one;
    }

    public void OnEndDrag(PointerEvent eventData)
    {
        // By the page and not by the bar, which a long swipe has already brought to its end.
        int page = number + (isok ? -1 : 1);
        if (sb == null || page is < 0 or > LastPage)
            return;

        number = page;
        sb.Value = (float)number / LastPage;
        OnNum.Invoke(number);
    }

    void IDragBegin.DragBegin(PointerEvent pointer) => OnBeginDrag(pointer);

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);

    void IDragEnd.DragEnd(PointerEvent pointer) => OnEndDrag(pointer);
}
