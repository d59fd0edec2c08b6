using System.Numerics;
using Engine;
using Engine.Graphics;
using static GlowImageFactory;

/// <summary>The distance fields of one font's characters, in the cells of a square texture that grows and never shrinks.</summary>
internal sealed class GlowAtlas
{
    private readonly HashSet<Vector2> _usedCells = [];

    public Dictionary<char, GlowFontAtlasItem> Items { get; } = [];

    public Texture Texture { get; private set; } = NewTexture(INIT_TEXTURE_WH);

    /// <summary>Cells keep their pixels' places when the texture is replaced by a larger one.</summary>
    public Texture MakeRoomFor(int characters)
    {
        int side = CHAR_WH_UNIT * (int)Math.Ceiling(Math.Sqrt(characters));
        if (side <= Texture.Width)
            return Texture;

        // The old texture is not destroyed: glows that were built on it show it until their next mesh.
        Texture larger = NewTexture(side);
        larger.SetBlock(0, 0, Texture.Width, Texture.Height, Texture.GetPixels());
        larger.Apply();
        Texture = larger;
        foreach (GlowFontAtlasItem item in Items.Values.Where(item => item.charValid))
            item.mainTexture = larger;
        return larger;
    }

    /// <summary>Puts the field into the first free cell, counted in rows from the lower left.</summary>
    public void Store(GlowFontAtlasItem item, Color32[] field)
    {
        int columns = Texture.Width / CHAR_WH_UNIT;
        item.xy = Enumerable.Range(0, columns * columns)
            .Select(cell => new Vector2(cell % columns, cell / columns) * CHAR_WH_UNIT)
            .First(corner => !_usedCells.Contains(corner));
        item.wh = new Vector2(CHAR_WH_UNIT);
        item.mainTexture = Texture;
        item.charValid = true;
        _usedCells.Add(item.xy);
        Texture.SetBlock((int)item.xy.X, (int)item.xy.Y, CHAR_WH_UNIT, CHAR_WH_UNIT, field);
        Texture.Apply();
    }

    public void KeepOnly(HashSet<char> used)
    {
        foreach (GlowFontAtlasItem unused in Items.Values.Where(item => !used.Contains(item.character)).ToArray())
        {
            Items.Remove(unused.character);
            if (unused.charValid)
                _usedCells.Remove(unused.xy);
        }
    }

    /// <summary>White is far from any glyph; a black neighbour would be filtered into a cell's edge as a bright seam.</summary>
    private static Texture NewTexture(int side)
    {
        var texture = new Texture(side, side, TextureFormat.Argb32) { Name = "Glow atlas", Wrap = TextureWrap.Clamp };
        texture.SetPixels([.. Enumerable.Repeat(Color32.White, side * side)]);
        texture.Apply();
        return texture;
    }
}
