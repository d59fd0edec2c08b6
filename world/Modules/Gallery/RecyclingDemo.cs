/*
 * Fills three scrolling lists with plain numbers and draws a cell only when its list calls back
 * for it. OnStart passes each list through Feed together with ShowRow or ShowHero, which turn a
 * cell's number or index into a picture and a text. Jump and Remove work on Ledger alone, starting
 * from the first row its scroller reports.
 */
using Engine.Graphics;
using static TidalScroller.TweenType;

/// <summary>Feeds the three scrollers of its page.</summary>
public sealed class RecyclingDemo : ScriptComponent
{
    public static readonly TidalScroller.TweenType[] Curves = [easeInOutCubic, spring, easeOutBounce, easeOutElastic, linear, immediate];

    public TidalLoopListControl Ledger = null!, Wheel = null!, Dealt = null!;
    public Text Count = null!, Chosen = null!;
    public Sprite[] Icons = [], Heads = [];

    /// <summary>One of <see cref="Curves"/>.</summary>
    public int Curve;

    public override void OnStart()
    {
        Feed(Ledger, 100_000, ShowRow);
        Feed(Dealt, 40, ShowRow);
        Feed(Wheel, Heads.Length, ShowHero);
        // Set before Snap, so that the first snap can already name the chosen hero.
        Wheel.scroller.scrollerSnapped = (_, _, index) => Chosen.Content = NameOf(index);
        Wheel.scroller.Snap();
        Ledger.scroller.cellViewVisibilityChanged = _ => ShowCount();
        ShowCount();
    }

    public void Jump()
    {
        // Near the top the sum can fall below zero, and Abs folds it back: row 5 with a step of
        // -20 leads to row 15.
        int row = Math.Abs(Ledger.scroller.StartDataIndex + RandomSource.Shared.Range(-20, 60));
        Ledger.scroller.JumpToDataIndex(row, 0, 0, useSpacing: false, Curves[Curve], 1.2f, null);
    }

    public void Remove()
    {
        Ledger.RemoveData(Ledger.scroller.StartDataIndex);
        Ledger.scroller.ReloadTest();
    }

    private static void Feed(TidalLoopListControl list, int count, Action<TidalCell> show)
    {
        for (int number = 0; number < count; number++)
            list.AddData(number, show);

        list.FlushData();
    }

    private static void Show(TidalCell cell, string picturePath, Sprite picture, string words)
    {
        cell.Transform.FindChild(picturePath)!.Get<Image>()!.Sprite = picture;
        cell.GetBelow<Text>()!.Content = words;
    }

    /// <summary>
    /// Goes by the number stored with the row, not by its place, so the other parcels keep their
    /// names after Remove. With 4 icons, number 7 takes icon 3 and reads "Parcel 8".
    /// </summary>
    private void ShowRow(TidalCell cell) => Show(cell, "Icon", Icons[(int)cell.data! % Icons.Length], $"Parcel {(int)cell.data! + 1:N0}");

    /// <summary>
    /// The index fits Heads because Wheel was fed exactly one entry for each head.
    /// </summary>
    private void ShowHero(TidalCell cell) => Show(cell, "Portrait/Head", Heads[cell.dataIndex], NameOf(cell.dataIndex));

    private string NameOf(int hero) => char.ToUpperInvariant(Heads[hero].Name[0]) + Heads[hero].Name[1..];

    private void ShowCount() => Count.Content = $"{Ledger.GetAllBelow<TidalCell>(inactive: true).Length - 1} rows have been made.";
}
