using System.Numerics;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using Velquin.Testing;

namespace Engine.Tests;

/// <summary>Base of tests that draw, with an offscreen window on request and a few sprites in which every fault of mapping shows.</summary>
public abstract class DrawingTest : EngineTest
{
    /// <summary>24 x 24 with a border of 8: a colour of its own in each corner, and a middle with a dot.</summary>
    protected static Sprite Frame => new(Painted(24, (x, y) => (x / 8, y / 8) switch
    {
        (0, 0) => Color.Red,
        (2, 0) => Color.Green,
        (0, 2) => Color.Blue,
        (2, 2) => Color.Yellow,
        (1, 1) => x is 11 or 12 && y is 11 or 12 ? Color.White : Color.FromRgb(0x3A5680),
        _ => (x + y) % 8 < 4 ? Color.FromRgb(0xF5B44A) : Color.FromRgb(0x7A5330),
    })) { Border = new Vector4(8) };

    protected static Sprite Disc => new(Painted(64, (x, y) => Color.White.WithAlpha(31.5f - new Vector2(x - 31.5f, y - 31.5f).Length())));

    /// <summary>Opens the window and answers the transform of an overlay canvas on it.</summary>
    protected static Transform OpenWindow(int width = 64, int height = 64)
    {
        Window.Open("Test", width, height, offscreen: true);
        return Make<Canvas>().Transform;
    }

    protected static Image Box(
        Transform parent, Color color, float x = 0, float y = 0, float width = 64, float height = 64, Sprite? sprite = null)
    {
        Image image = Put<Image>(parent, x, y, width, height);
        (image.Color, image.Sprite) = (color, sprite);
        return image;
    }

    /// <summary>Steps a frame and reads one pixel of the window.</summary>
    protected static Color32 Pixel(int x = 32, int y = 32)
    {
        Step();
        return Picture.Capture()!.GetPixel(x, y);
    }
}
