/*
 * Hands each view its callback and then its cell count on the first frame; afterwards the views
 * call back by themselves as scrolling brings other indices into sight.
 */
using Engine.Scene;
using Engine.UI;

/// <summary>A development aid: fills four circular scroll views with numbered cells.</summary>
public sealed class TestScrollDemo : Component
{
    private const int Cells = 100;

    public UICircularScrollView VerticalScroll_1 = null!, VerticalScroll_2 = null!;
    public UICircularScrollView HorizontalScroll_1 = null!, HorizontalScroll_2 = null!;

    public override void FirstFrame()
    {
        foreach (UICircularScrollView view in new[] { VerticalScroll_1, VerticalScroll_2, HorizontalScroll_1, HorizontalScroll_2 })
        {
            // Must precede ShowList, which uses the scroll view that Init looks up.
            view.Init(DemoCallBack);
            view.ShowList(Cells);
        }
    }

    /// <summary>
    /// Indices start at 0, so the texts run from 0 to 99.
    /// </summary>
    private void DemoCallBack(SceneObject cell, int index) => cell.Transform.FindChild("Text1")?.Get<Text>()?.Content = $"{index}";
}
