/*
 * Draws a QuadScene with MonoGame's SpriteBatch. Prepare opens the device, builds textures, cells
 * and font once, and returns a closure that draws one frame at each call, so that only the work of
 * a frame is measured. Each frame advances the scene, submits every quad or label in one batch,
 * and is then charged for the vertices through Uploads.
 */
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using static Velquin.Benchmarks.QuadScene;

namespace Velquin.Benchmarks;

/// <summary>The scene by MonoGame's fastest calls: rectangles of whole pixels, and text at the font's own size.</summary>
internal static class MonoGameDrawing
{
    public static (GraphicsDevice Device, SpriteBatch Batch) Open()
    {
        var game = new Game { IsFixedTimeStep = false };
        _ = new GraphicsDeviceManager(game) { PreferredBackBufferWidth = Width, PreferredBackBufferHeight = Height };
        // The graphics device is created when the game first runs, so this must come before
        // GraphicsDevice is read.
        game.RunOneFrame();
        return (game.GraphicsDevice, new SpriteBatch(game.GraphicsDevice));
    }

    /// <summary>
    /// Deferred keeps the order of the calls and sends the sprites only at End. The atlas has
    /// random alpha that is not multiplied into its colours, hence the blend state.
    /// </summary>
    public static void Begin(SpriteBatch batch) =>
        batch.Begin(SpriteSortMode.Deferred, BlendState.NonPremultiplied, SamplerState.LinearClamp, null, RasterizerState.CullNone);

    public static Action Prepare(QuadScene scene)
    {
        (GraphicsDevice device, SpriteBatch batch) = Open();
        Texture2D[] textures = [.. Enumerable.Range(0, scene.TextureCount).Select(number => Atlas(device, number))];
        // Worked out beforehand, so that the measured loop has no modulo in it.
        Texture2D[] textureOf = [.. Enumerable.Range(0, scene.Count).Select(i => textures[i % textures.Length])];
        Rectangle[] cells = Cells(CellsInARow * CellsInARow, Cell);
        List<Rectangle> glyphs = [.. Cells(LetterCount, QuadSize)];
        // The characters must be in ascending order, as SpriteFont demands. There is no default
        // character, so labels may hold only these 94. The kerning gives each letter a width of 3
        // pixels, 2 for the quad and 1 for the gap.
        var font = new SpriteFont(
            textures[0], glyphs, glyphs.ConvertAll(_ => new Rectangle(0, 0, QuadSize, QuadSize)),
            [.. Enumerable.Range(FirstLetter, LetterCount).Select(code => (char)code)],
            QuadSize, 0, glyphs.ConvertAll(_ => new Vector3(0, QuadSize + 1, 0)), null);

        return () =>
        {
            scene.Advance();
            device.Clear(Color.Black);
            Begin(batch);
            for (int i = 0; i < scene.Count; i++)
            {
                (float x, float y, var tint) = (scene.Places[i].X, scene.Places[i].Y, new Color(scene.Tints[i]));
                if (scene.IsText)
                    batch.DrawString(font, scene.Labels[i], new Vector2(x, y), tint);
                else
                    batch.Draw(textureOf[i], new Rectangle((int)x, (int)y, QuadSize, QuadSize), cells[scene.Cells[i]], tint);
            }
            batch.End();
            // Comes after End, when the batch has been sent; a label counts as 12 quads.
            Uploads.CopyPlainQuads(scene.QuadCount);
        };
    }

    private static Rectangle[] Cells(int count, int size) =>
        [.. Enumerable.Range(0, count).Select(CornerOf).Select(corner => new Rectangle(corner.X, corner.Y, size, size))];

    private static Texture2D Atlas(GraphicsDevice device, int number)
    {
        var texture = new Texture2D(device, AtlasSize, AtlasSize);
        texture.SetData(AtlasPixels(number));
        return texture;
    }
}
