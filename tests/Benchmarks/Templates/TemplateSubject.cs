/*
 * Builds a window of 1 + 100 * 2 objects, writes it to a bundle in memory and loads it back as the
 * template. The race then makes and removes such a window in three ways: in code, as a copy of the
 * template, and by reading the bundle's bytes anew. Building in code stands first, so the other
 * ratios are against it.
 */
using System.Numerics;
using Engine;
using Engine.Assets;
using Engine.Scene;
using Engine.UI;

namespace Velquin.Benchmarks;

/// <summary>What a window of 201 objects costs when it comes from a template, against building it in code.</summary>
internal sealed class TemplateSubject : ISubject
{
    private const int Rows = 100;

    public string Word => "templates";

    public string Description => "loading and copying a template";

    public void Run(string[] arguments)
    {
        var writer = new BundleWriter("ui/list");
        using (SceneObject.Authoring())
            writer.Add("Window", Build());
        byte[] file = writer.ToBytes();
        // This bundle stays loaded during the race, since the copies are taken from its window.
        SceneObject template = Bundle.FromBytes(file, Origin.Publisher)!.Load<SceneObject>("Window")!;

        Race.Run(
            $"A window with {Rows} buttons and their labels, made and destroyed",
            new Contender("built in code", () => Discard(Build())),
            new Contender("copied", () => Discard(EngineObject.Copy(template))),
            new Contender("read from its bundle", () =>
            {
                Bundle bundle = Bundle.FromBytes(file, Origin.Publisher)!;
                bundle.Load<SceneObject>("Window");
                // The window goes together with its bundle, so this contender does not pass
                // through Discard.
                bundle.Unload(withObjects: true);
            }));
    }

    private static void Discard(SceneObject window)
    {
        EngineObject.DestroyNow(window);
        // The step belongs to the measured work of the two contenders that call this.
        GameLoop.Step(0);
    }

    private static SceneObject Build()
    {
        var window = new SceneObject("Window", typeof(RectTransform));
        for (int i = 0; i < Rows; i++)
        {
            var row = new SceneObject("Row", typeof(Image), typeof(Button));
            row.Transform.SetParent(window.Transform, keepWorld: false);
            // Rows are 60 apart going down: the first is at 0, the second at -60, the last at
            // -5940.
            row.Get<RectTransform>()!.AnchoredPosition = new Vector2(0, -60 * i);
            row.Get<Image>()!.Color = Color.Grey;

            Text label = new SceneObject("Label").Add<Text>();
            label.Transform.SetParent(row.Transform, keepWorld: false);
            (label.Content, label.Color) = ("Buy", Color.Black);
        }

        return window;
    }
}
