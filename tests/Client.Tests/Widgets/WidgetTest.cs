using System.Numerics;
using Client.Tests.Assets;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests.Widgets;

/// <summary>Base of tests of widgets: a canvas that takes the pointer, the grey materials, and bundles to load from.</summary>
public abstract class WidgetTest : BundleTest
{
    private readonly (int Width, int Height) _screenBefore = (Screen.Width, Screen.Height);

    protected WidgetTest()
    {
        Canvas = Make<Canvas>();
        Canvas.Owner.Add<CanvasInput>();
        Global.assets.uiGreyMat = UiShaders.NewMaterial(UiShaders.Grey).WithGrey(true);
        Global.assets.uiGreyWithAlphaMat = UiShaders.NewMaterial(UiShaders.DefaultAlpha).WithGrey(true);
    }

    protected Canvas Canvas { get; }

    public override void Dispose()
    {
        GC.SuppressFinalize(this);
        Window.Current?.Dispose();
        Screen.SetSize(_screenBefore.Width, _screenBefore.Height);
        base.Dispose();
    }

    protected static Texture Painted(int width, int height, Func<int, int, Color> paint)
    {
        var texture = new Texture(width, height);
        texture.SetPixels([.. Enumerable.Range(0, width * height).Select(i => (Color32)paint(i % width, i / width))]);
        texture.Apply();
        return texture;
    }

    /// <summary>A component whose rectangle is counted from the lower left corner of its parent.</summary>
    protected T Put<T>(float x = 0, float y = 0, float width = 100, float height = 100, Component? parent = null) where T : Component
    {
        var rect = Make<RectTransform>((parent ?? Canvas).Transform);
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (Vector2.Zero, Vector2.Zero, new Vector2(width, height));
        rect.AnchoredPosition = new Vector2(x + width / 2, y + height / 2);
        return rect.Owner.Add<T>();
    }

    /// <summary>Gives the mouse event, by default in the middle of what <see cref="Put"/> places, and steps a frame.</summary>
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
}
