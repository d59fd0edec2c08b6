using System.Numerics;
using Engine;
using Engine.Text;

/// <summary>Finds where a stretch of a laid-out text lies.</summary>
internal static class TextSpans
{
    /// <summary>Replaces the list's content by the pieces of the units first to last, one for each line that shows any of them.</summary>
    public static void Find(TextGenerator layout, int first, int last, float pixelsPerUnit, List<Piece> pieces)
    {
        pieces.Clear();
        ReadOnlySpan<TextLine> lines = layout.Lines;
        for (int line = 0; line < lines.Length && lines[line].FirstCharacter <= last; line++)
        {
            int end = Math.Min(last + 1, line + 1 < lines.Length ? lines[line + 1].FirstCharacter : layout.VisibleCount);
            var min = new Vector2(float.MaxValue);
            var max = new Vector2(float.MinValue);
            for (int unit = Math.Max(first, lines[line].FirstCharacter); unit < end; unit++)
            {
                Vector2 topRight = layout.Vertices[4 * unit + 1].Position.To2D();
                Vector2 bottomLeft = layout.Vertices[4 * unit + 3].Position.To2D();
                if (topRight.X > bottomLeft.X)
                    (min, max) = (Vector2.Min(min, bottomLeft), Vector2.Max(max, topRight));
            }

            if (min.X < max.X)
                pieces.Add(new Piece(Rect.FromCorners(min / pixelsPerUnit, max / pixelsPerUnit), lines[line].Baseline / pixelsPerUnit));
        }
    }

    /// <summary>What the glyphs cover, and the line that they stand on, in local units.</summary>
    public readonly record struct Piece(Rect Box, float Baseline);
}
