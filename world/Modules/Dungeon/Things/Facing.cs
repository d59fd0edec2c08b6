/// <summary>Mirrors figures, which are drawn looking right.</summary>
internal static class Facing
{
    /// <summary>The least move that counts, in the map's units.</summary>
    public const float LeastMove = 0.001f;

    /// <param name="rightwards">Where it shall look; for straight up or down it stays as it is.</param>
    public static void Face(this Transform figure, float rightwards)
    {
        if (Math.Abs(rightwards) > LeastMove && rightwards * figure.LocalScale.X < 0)
            figure.LocalScale = figure.LocalScale with { X = -figure.LocalScale.X };
    }
}
