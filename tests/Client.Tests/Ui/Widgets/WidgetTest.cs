using System.Numerics;
using Engine;
using Engine.Assets;
using Engine.Input;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

/// <summary>Base of tests of widgets: a canvas that takes the pointer, the grey materials, and bundles to load from.</summary>
public abstract class WidgetTest : BundleTest
{
    protected WidgetTest(params string[] alsoListed)
        : base(alsoListed)
    {
        Canvas = Make<Canvas>();
        Canvas.Owner.Add<CanvasInput>();
        Global.assets.uiGreyMat = UiShaders.NewMaterial(UiShaders.Grey).WithGrey(true);
        Global.assets.uiGreyWithAlphaMat = UiShaders.NewMaterial(UiShaders.DefaultAlpha).WithGrey(true);
    }

    protected Canvas Canvas { get; }

    /// <summary>On the canvas, unless a parent is named.</summary>
    protected T Put<T>(float x = 0, float y = 0, float width = 100, float height = 100, Component? parent = null) where T : Component =>
        Put<T>((parent ?? Canvas).Transform, x, y, width, height);

    /// <summary>Gives the mouse event, by default in the middle of what was put without a place, and steps a frame.</summary>
    protected static void Mouse(string what, float x = 50, float y = 50)
    {
        Step();
        if (what is "move")
            InputFeed.MouseMove(new Vector2(x, y));
        if (what is "down" or "click")
            InputFeed.MouseDown(new Vector2(x, y));
        if (what is "up" or "click")
            InputFeed.MouseUp(new Vector2(x, y));
        Step();
    }

    /// <summary>Presses at the first point and moves through the others, a frame each. The button stays down.</summary>
    protected static void Pull(params Vector2[] way)
    {
        Mouse("down", way[0].X, way[0].Y);
        foreach (Vector2 point in way[1..])
        {
            InputFeed.MouseMove(point);
            Step();
        }
    }

    /// <summary>The same, and lets go at the last.</summary>
    protected static void Drag(params Vector2[] way)
    {
        Pull(way);
        InputFeed.MouseUp(way[^1]);
        Step();
    }

    /// <summary>Ships the bundle of that asset path with only this asset in it. Its name must have been listed.</summary>
    protected static void ShipAsset(string path, Func<EngineObject> make)
    {
        GameAssetRequest.ParsePath(path, out string name, out string bundle);
        var writer = new BundleWriter(bundle);
        using (SceneObject.Authoring())
            writer.Add(name, make());

        ShipBundle(bundle, Enciphered(bundle, writer.ToBytes()));
    }
}
