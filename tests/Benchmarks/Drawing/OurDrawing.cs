/*
 * Draws a QuadScene through the engine's own scene graph and main loop. Prepare opens a window,
 * makes one object with an Image or a Text for each element under a single canvas, and returns a
 * closure for one frame. That closure advances the scene, passes on only what has changed, and
 * lets Frame step the loop and charge the bytes sent. The objects persist between frames, so a
 * resting element costs no call here.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.Text;
using Engine.UI;
using static Velquin.Benchmarks.QuadScene;

namespace Velquin.Benchmarks;

/// <summary>The scene as images or texts on a canvas, drawn by whole frames of the main loop.</summary>
internal static class OurDrawing
{
    // As few as OpenGL 3.3 guarantees.
    private const int TextureUnits = 16;

    public static Action Prepare(QuadScene scene)
    {
        Window.Open("Benchmark", Width, Height, offscreen: true);
        // Limits how many textures a batch may use; the bar of 625 draw calls in DrawingSubject
        // rests on this number.
        DrawList.Shared.Batches.Units = TextureUnits;
        Transform canvas = new SceneObject("Canvas").Add<Canvas>().Transform;
        Texture[] textures = [.. Enumerable.Range(0, scene.TextureCount).Select(Atlas)];
        var font = Font.FromGlyphs("Cells", textures[0], [.. Enumerable.Range(0, LetterCount).Select(Glyph)], QuadSize);

        var rects = new RectTransform[scene.Count];
        var texts = new Text[scene.Count];
        for (int i = 0; i < scene.Count; i++)
        {
            var owner = new SceneObject("Quad", typeof(RectTransform));
            RectTransform rect = rects[i] = (RectTransform)owner.Transform;
            rect.SetParent(canvas, keepWorld: false);
            // Anchors and pivot coincide at zero, so a place of the scene can be used as the
            // anchored position without conversion.
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
            (rect.AnchoredPosition, rect.SizeDelta) = (scene.Places[i], scene.IsText ? new Vector2(60, 10) : new Vector2(QuadSize));
            // Reinterprets the four bytes as they lie in memory, which needs Color32 to be exactly
            // four bytes in size.
            Color32 tint = Unsafe.BitCast<uint, Color32>(scene.Tints[i]);
            if (scene.IsText)
            {
                // A label of 12 letters, each advancing by 3, is 36 wide and so fits the box of 60
                // by 10.
                Text text = texts[i] = owner.Add<Text>();
                (text.Font, text.Content, text.Color, text.RichText) = (font, scene.Labels[i], tint, false);
                continue;
            }
            (int x, int y) = CornerOf(scene.Cells[i]);
            Image image = owner.Add<Image>();
            image.Sprite = new Sprite(textures[i % textures.Length], new Rect(x, y, QuadScene.Cell, QuadScene.Cell), default);
            image.Color = tint;
        }

        return () =>
        {
            // Must step exactly as Advance does, or changed elements would be missed. In the
            // resting scene the first frame starts at 1 and goes on with 51, 101 and so on: 200 of
            // 10,000.
            for (int i = scene.Advance(); i < scene.Count; i += scene.ChangeEvery)
            {
                if (scene.IsText)
                    texts[i].Content = scene.Labels[i];
                else
                    rects[i].AnchoredPosition = scene.Places[i];
            }
            Frame();
        };
    }

    public static void Frame()
    {
        // The counter runs on from frame to frame, so the difference is what this frame sent.
        long sentBefore = GpuMesh.BytesSent;
        GameLoop.Step(1.0 / 60);
        Uploads.Copy(GpuMesh.BytesSent - sentBefore);
    }

    private static Texture Atlas(int number)
    {
        var texture = new Texture(AtlasSize, AtlasSize);
        texture.LoadRaw(AtlasPixels(number));
        texture.Apply();
        return texture;
    }

    /// <summary>
    /// Maps a letter to its atlas cell in texture coordinates: letter 17 has its corner at (32, 32)
    /// and spans 0.0625 to 0.125 on both axes. The whole cell of 32 pixels is shrunk to a quad of
    /// 2, and the advance leaves a gap of 1.
    /// </summary>
    private static GlyphInfo Glyph(int letter)
    {
        (int x, int y) = CornerOf(letter);
        (Vector2 from, Vector2 to) = (new Vector2(x, y) / AtlasSize, new Vector2(x + QuadScene.Cell, y + QuadScene.Cell) / AtlasSize);
        return new GlyphInfo
        {
            Index = FirstLetter + letter,
            Size = QuadSize,
            Advance = QuadSize + 1,
            MaxX = QuadSize,
            MaxY = QuadSize,
            UvBottomLeft = from,
            UvTopLeft = new(from.X, to.Y),
            UvTopRight = to,
            UvBottomRight = new(to.X, from.Y),
        };
    }
}
