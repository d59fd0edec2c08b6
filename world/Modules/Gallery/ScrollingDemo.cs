/*
 * Builds all its rows at once when created, then moves the view to either end with a tween that is
 * tagged with the view itself.
 */
using Engine.Graphics;

/// <summary>Fills a list with copies of its one row.</summary>
public sealed class ScrollingDemo : ScriptComponent
{
    private const int Rows = 1000;

    public RectTransform Row = null!;
    public Sprite[] Icons = [];

    public override void OnCreate()
    {
        for (int number = 1; number <= Rows; number++)
        {
            // The authored row serves as number 1, so only 999 copies are made.
            var row = number == 1 ? Row : Copy(Row.Owner, Row.Parent).Transform;
            row.FindChild("Icon")!.Get<Image>()!.Sprite = Icons[number % Icons.Length];
            row.FindChild("Name")!.Get<Text>()!.Content = $"第 {number} 行 · Row {number}";
            ((RectTransform)row.FindChild("Bar/Fill")!).AnchorMax = new Vector2(0.55f + 0.45f * MathF.Sin(number * 0.4f), 1);
        }
    }

    public void Travel(bool toTop)
    {
        var view = Row.GetAbove<ScrollView>()!;
        // Leftover momentum and an earlier journey would both go on writing the position, so both
        // are ended before the new tween starts.
        view.StopMovement();
        Tween.KillAllOn(view);
        Tween.Value(() => view.VerticalPosition, value => view.VerticalPosition = value, toTop ? 1 : 0, 2).Ease(Ease.InOutCubic).Id(view);
    }

    /// <summary>
    /// The view may already be inactive at this point, hence the wider search.
    /// </summary>
    public override void OnDestroyed() => Tween.KillAllOn(Row.GetAbove<ScrollView>(inactive: true));
}
