/*
 * Collects the gallery's pages by reflection and builds the scene and the frame around them. Pages
 * is the shared source: AddPages turns each entry into a template and writes the list of names,
 * and AddList makes the contents list from the same entries in the same order. Surroundings
 * creates the GalleryFrame and hands it the labels, stages and buttons that it works with.
 */
using System.Reflection;
using System.Text;
using Engine.Graphics;

namespace Velquin.Content.Gallery;

/// <summary>The gallery's scene and what surrounds its pages, which are found by their <see cref="PageAttribute"/>.</summary>
internal static class Frame
{
    public static readonly Vector2 StageSize = new(1072, 603);

    private const float StageLeft = 246, StageTop = 104, EntryHeight = 32;

    /// <summary>
    /// NonPublic is needed because the page methods are private. Entries are sorted by chapter and
    /// then by upper-case name, so letter case does not affect the order.
    /// </summary>
    private static readonly (PageAttribute Page, MethodInfo Build)[] Pages =
    [
        .. from type in typeof(Frame).Assembly.GetTypes()
           from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
           let page = method.GetCustomAttribute<PageAttribute>()
           where page != null
           orderby page.Chapter, page.Name.ToUpperInvariant()
           select (page, method),
    ];

    [Assets]
    private static void AddPages()
    {
        foreach (var (page, method) in Pages)
        {
            // Throws unless the method takes one RectTransform and returns nothing, so a page with
            // another signature stops the build here.
            var build = method.CreateDelegate<Action<RectTransform>>();
            Catalog.AddTemplate(GalleryFrame.PathOf(page.Name),
                root => build(page.IsScreen ? root : root.Sized(StageSize.X, StageSize.Y)), page.File, page.Line);
        }

        // The program checks its command line against this before it loads anything.
        Catalog.AddFile("Gallery/pages.txt", Encoding.UTF8.GetBytes(string.Join('\n', Pages.Select(entry => entry.Page.Name))));
    }

    [Scene(GalleryStart.SceneName)]
    private static IEnumerable<SceneObject> Scene()
    {
        var camera = new SceneObject("UI Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Orthographic = true;
        camera.Background = Palette.Night;
        // Starts from no layers and adds two, so the camera draws nothing outside them.
        camera.LayerMask = LayerMask.Nothing.With(SceneLayers.NumberOf("UI")).With(SceneLayers.NumberOf("GameLayer"));
        return [camera.Owner, Canvases.Game(camera).Owner];
    }

    [Template(GalleryStart.FramePath)]
    private static void Surroundings(RectTransform root)
    {
        var frame = root.Add<GalleryFrame>();
        var desk = root.Child("Desk").Sized(Catalog.Screen.X, Catalog.Screen.Y);
        AddList(frame, desk.Panel("Contents", frets: false).At(12, 36, 220, 702));

        frame.Title = desk.Label("Title", "", TextStyle.Name with { Size = 30 }).At(StageLeft, 16, 800, 42);
        frame.Explanation = desk.Label("Explanation", "", TextStyle.Muted).At(StageLeft, 60, StageSize.X, 24).Shrinking();
        desk.Divider("Divider", StageSize.X).At(StageLeft, 87);
        // Passes true to SetFullSize, and the close button on the full stage passes false. The
        // frame keeps the button's whole object, not just the component.
        frame.Enlarge = desk.Button("Enlarge", "Full size", width: 130, height: 40).At(1188, 14)
            .Calls(frame, nameof(frame.SetFullSize), true).Owner;

        var footnote = TextStyle.Muted with { Size = 14, Color = Palette.Faded };
        // Command, Keys and Cost share one rectangle and differ only in alignment: left, centre
        // and right. Long texts would run into each other.
        frame.Command = desk.Label("Command", "", footnote).At(StageLeft, 716, StageSize.X, 22);
        desk.Label("Keys", "Page Up and Page Down turn the pages", footnote).At(StageLeft, 716, StageSize.X, 22).Centered();
        frame.Cost = desk.Label("Cost", "", footnote).At(StageLeft, 716, StageSize.X, 22).Right();

        frame.Stage = desk.Child("Stage").At(StageLeft, StageTop, StageSize.X, StageSize.Y);
        // Screen pages are laid out at full screen size and scaled down here. The factor comes
        // from the widths alone, so the height fits only while StageSize keeps the screen's
        // proportions.
        frame.Stage.Child("Screen").Sized(Catalog.Screen.X, Catalog.Screen.Y).Scaled(StageSize.X / Catalog.Screen.X).Add<ClipMask>();
        frame.FullStage = root.Child("FullStage").Shown(false);
        // Bears the same name as the child of the small stage, but is not scaled.
        frame.FullStage.Child("Screen");
        frame.FullStage.CloseButton().On(Anchor.UpperRight, -30, 30).Calls(frame, nameof(frame.SetFullSize), false);
    }

    private static void AddList(GalleryFrame frame, Image panel)
    {
        panel.TitlePlate("Title", "Gallery", 180).On(Anchor.UpperCenter);
        frame.List = panel.ScrollView("List", 196, 632).At(14, 54);
        var list = frame.List.Content!;
        var group = list.Add<ToggleGroup>();
        float y = 0;
        // GroupBy keeps the order of Pages, so chapters and their entries appear as sorted there.
        // The offset y runs down the list: a heading takes 34 and an entry 32, so a chapter of
        // three pages takes 130.
        foreach (var chapter in Pages.Select(entry => entry.Page).GroupBy(page => page.Chapter))
        {
            list.Heading($"{chapter.Key}", $"{chapter.Key}", 170).At(10, y + 4);
            y += 34;
            foreach (var page in chapter)
            {
                var entry = list.Block(page.Name, Color.Clear).At(2, y, 182, EntryHeight)
                    .Choice(group, "plate-lit", page.Title, TextStyle.Body, isOn: false);
                // Inactive labels are included, so that one hidden while the entry is off gets the
                // same margins and alignment.
                Array.ForEach(entry.GetAllBelow<Text>(inactive: true), label => label.Fill(14, 0, 4, 0).Aligned(Anchor.MiddleLeft));
                // Joins the page's facts to its list entry, so the frame can find one from the
                // other. Entries all start switched off.
                frame.Pages.Add(new()
                {
                    Name = page.Name, Title = page.Title, Explanation = page.Explanation, IsScreen = page.IsScreen, Entry = entry,
                });
                y += EntryHeight;
            }
        }
        // Entries are placed by hand, so the content's height must be set from the final y, with 4
        // to spare; otherwise the scroll view would not know how far the list reaches.
        list.SizeDelta = list.SizeDelta with { Y = y + 4 };
    }
}
