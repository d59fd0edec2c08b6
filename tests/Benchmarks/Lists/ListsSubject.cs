/*
 * Races two lists on one canvas that differ in their number of rows, to show whether the cost of a
 * scrolled frame depends on the length. Build makes a list from an inactive row template, and
 * Scroll moves one list while it holds the other still. Run then checks the time ratio, the
 * allocated bytes and the number of row objects against limits.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

namespace Velquin.Benchmarks;

/// <summary>What a frame of scrolling costs in a very long list, against a short one.</summary>
internal sealed class ListsSubject : ISubject
{
    /// <summary>
    /// At 60 frames a second the speed gives 25 units a frame, half a row, so a new row comes into
    /// view about every other frame.
    /// </summary>
    private const float RowHeight = 50, WindowHeight = 600, Speed = 1500;
    private const double Frame = 1.0 / 60;

    private static readonly string[] Names = [.. Enumerable.Range(100, 100).Select(number => $"Parcel {number}")];

    public string Word => "lists";

    public string Description => "scrolling through 100,000 rows against 100";

    public void Run(string[] arguments)
    {
        Transform canvas = new SceneObject("Canvas", typeof(Canvas)).Transform;
        TidalScroller few = Build(canvas, 100);
        TidalScroller many = Build(canvas, 100_000);
        // Starts in the middle, far from both ends, so that rows lie on either side of the view.
        many.ScrollPosition = many.ScrollSize / 2;

        Result[] results = Race.Run(
            "A frame of scrolling, with layout and meshes",
            new Contender("100 rows", () => Scroll(few, resting: many)),
            new Contender("100,000 rows", () => Scroll(many, resting: few)));
        Race.PrintBar("100,000 rows against 100", results[1].Ratio, atMost: 1.5);
        Race.PrintBar("bytes allocated in a frame", results[1].AllocatedBytes, atMost: 0);
        // Allows 600 / 50 + 2 = 14 row objects. Inactive ones are counted too, so rows kept for
        // reuse cannot hide.
        Race.PrintBar("rows that exist", many.GetAllBelow<TidalCell>(inactive: true).Length, atMost: WindowHeight / RowHeight + 2);
    }

    /// <summary>Turns round at the ends.</summary>
    private static void Scroll(TidalScroller list, TidalScroller resting)
    {
        // At the end the list turns back, and a negative velocity keeps it going back until the
        // position reaches 0; there both conditions fail and it goes forward again.
        bool goesBack = list.ScrollPosition >= list.ScrollSize || (list.LinearVelocity < 0 && list.ScrollPosition > 0);
        // The step below runs the whole scene, with both lists in it, so the other one has to be
        // stopped or its scrolling would be measured too.
        resting.LinearVelocity = 0;
        list.LinearVelocity = goesBack ? -Speed : Speed;
        GameLoop.Step(Frame);
    }

    private static TidalScroller Build(Transform canvas, int rows)
    {
        var template = new SceneObject("Row", typeof(Image), typeof(TidalCell)) { Active = false };
        template.Get<RectTransform>()!.SizeDelta = new Vector2(300, RowHeight);
        new SceneObject("Label", typeof(Text)).Transform.SetParent(template.Transform, keepWorld: false);

        var view = new SceneObject("List", typeof(ScrollView), typeof(ClipMask));
        view.Transform.SetParent(canvas, keepWorld: false);
        view.Get<RectTransform>()!.SizeDelta = new Vector2(300, WindowHeight);
        view.Get<ScrollView>()!.Elastic = false;

        var list = view.Add<TidalLoopListControl>();
        list.scroller = view.Add<TidalScroller>();
        list.cellViewTemplate = template.Get<TidalCell>()!;
        // The names repeat, so both lists share the same hundred strings: row 250 shows Names[50],
        // "Parcel 150". The callback captures nothing and reads the text from the cell's data,
        // which must therefore be a string.
        for (int row = 0; row < rows; row++)
            list.AddData(Names[row % Names.Length], cell => cell.GetBelow<Text>()!.Content = (string)cell.data!);

        list.FlushData();
        return list.scroller;
    }
}
