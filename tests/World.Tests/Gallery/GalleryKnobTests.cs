/*
 * Starts the gallery in an offscreen window and works the controls on its pages, or looks closely
 * at a single page. The window must be open before GalleryLauncher.Start, which is why the
 * constructor opens it. After a start or a change, frames are stepped so that the page can act on
 * it.
 */
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using Velquin.Play;

namespace World.Tests;

public sealed class GalleryKnobTests : GameTest
{
    public GalleryKnobTests()
    {
        Window.Open("Test", 320, 180, offscreen: true);
        Picture.PaintsOnDemand = true;
    }

    [Fact]
    public void Every_dial_bears_both_its_ends_and_every_dropdown_each_of_its_options()
    {
        string[] pages = File.ReadAllLines(Path.Join(App.PackagePath, "Gallery/pages.txt"));
        GalleryLauncher.Start(pages[0]);
        // Start shows the first page and PageDown leads to the next, so pages.txt must list them
        // in the order of turning.
        foreach (string page in pages)
        {
            AwaitWords($"--gallery {page}");
            Step(2, Frame);
            foreach (Slider dial in SceneObject.FindAll<Slider>())
                Try([dial.Min, dial.Max], end => dial.Value = end);
            foreach (Dropdown pick in SceneObject.FindAll<Dropdown>())
                Try(Enumerable.Range(0, pick.Options.Count), option => pick.Index = option);

            InputFeed.KeyPress(Key.PageDown);
        }
    }

    [Fact]
    public void The_mesh_in_a_panels_middle_reaches_under_the_borders_of_its_dense_sprite()
    {
        GalleryLauncher.Start("SceneEffects");
        Await(() => SceneObject.Find(nameof(FillCenter))?.Transform.ChildCount > 0);
        Step(2, Frame);

        Image panel = SceneObject.FindAll<FillCenter>().Single().Get<Image>()!;
        // The border is divided by the pixels per unit and taken off both sides: width 100, border
        // 20 and 2 pixels per unit leave 80, so the mesh must measure 80.5 to 82.
        float inside = panel.RectTransform.Rect.Width - 2 * panel.Sprite!.Border.X / panel.PixelsPerUnit;
        Assert.InRange(FillCenter.container!.Child(0).LocalScale.X - inside, 0.5f, 2);
    }

    [Fact]
    public void The_word_filter_has_its_lists_although_no_update_has_run()
    {
        GalleryLauncher.Start("Samples");
        AwaitWords("--gallery Samples");
        Step(2, Frame);
        SceneObject.FindFirst<Testword>()!.Input.Content = "moron";

        Click("Check");

        AwaitWords("*****");
    }

    private static void Try<T>(IEnumerable<T> values, Action<T> set)
    {
        foreach (T value in values)
        {
            set(value);
            Step(1, Frame);
        }
    }
}
