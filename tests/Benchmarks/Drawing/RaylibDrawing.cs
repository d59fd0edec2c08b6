/*
 * Draws a QuadScene with raylib. Prepare opens the window, loads the textures and assembles a font
 * by hand from the cells of the first atlas, then returns a closure that draws one frame. Each
 * frame advances the scene, makes one call for each quad or label, empties the batch and is
 * charged for its vertices through Uploads. The font points to native memory, which must outlive
 * the closure.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using static Velquin.Benchmarks.QuadScene;

namespace Velquin.Benchmarks;

/// <summary>The scene by raylib.</summary>
internal static unsafe class RaylibDrawing
{
    public static Action Prepare(QuadScene scene)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitWindow(Width, Height, "Benchmark");
        Texture2D[] textures = [.. Enumerable.Range(0, scene.TextureCount).Select(Atlas)];
        Texture2D[] textureOf = [.. Enumerable.Range(0, scene.Count).Select(i => textures[i % textures.Length])];
        Rectangle[] cells =
            [.. Enumerable.Range(0, CellsInARow * CellsInARow).Select(CornerOf).Select(at => new Rectangle(at.X, at.Y, Cell, Cell))];
        // The advance is given at the base size of 32. Text drawn at size 2 scales it by 1/16 to 2
        // pixels, and the spacing of 1 makes 3, as in the other libraries.
        GlyphInfo[] glyphs =
            [.. Enumerable.Range(FirstLetter, LetterCount).Select(code => new GlyphInfo { Value = code, AdvanceX = Cell })];
        var font = new Font { BaseSize = Cell, GlyphCount = LetterCount, Texture = textures[0] };
        // Font holds bare pointers, so the arrays are copied to where the garbage collector cannot
        // move or free them. There are 256 cells but only the first 94 belong to glyphs.
        font.Recs = Native(cells);
        font.Glyphs = Native(glyphs);

        return () =>
        {
            scene.Advance();
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Color.Black);
            for (int i = 0; i < scene.Count; i++)
            {
                (Vector2 place, Color tint) = (scene.Places[i], Unsafe.BitCast<uint, Color>(scene.Tints[i]));
                if (scene.IsText)
                    Raylib.DrawTextEx(font, scene.Labels[i], place, QuadSize, 1, tint);
                else
                    Raylib.DrawTexturePro(textureOf[i], cells[scene.Cells[i]], new Rectangle(place, QuadSize, QuadSize), default, 0, tint);
            }
            // Quads gather in a batch; this sends what is left, so that its cost falls in the
            // frame that caused it.
            Rlgl.DrawRenderBatchActive();
            Uploads.CopyPlainQuads(scene.QuadCount);
        };
    }

    private static Texture2D Atlas(int number)
    {
        // The pixels need to stay pinned only during the call, which hands them to the driver.
        fixed (byte* pixels = AtlasPixels(number))
        {
            Texture2D texture = Raylib.LoadTextureFromImage(
                new Image { Data = pixels, Width = AtlasSize, Height = AtlasSize, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
            // Matches the linear sampling that MonoGameDrawing asks for.
            Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
            return texture;
        }
    }

    /// <summary>A copy that lasts as long as the process.</summary>
    private static T* Native<T>(T[] values)
        where T : unmanaged
    {
        var copy = (T*)NativeMemory.Alloc((nuint)values.Length, (nuint)sizeof(T));
        values.CopyTo(new Span<T>(copy, values.Length));
        return copy;
    }
}
