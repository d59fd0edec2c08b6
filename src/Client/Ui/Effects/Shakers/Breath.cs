using System.Numerics;

/// <summary>The short squash and stretch by which a button calls for attention: a curve of scales that begins and ends at 1.</summary>
internal readonly record struct Breath(Vector3 Stretch, Vector3 Squash)
{
    /// <summary>Seconds from one breath to the next, and of one.</summary>
    public const float Pause = 5, Length = 0.5f;

    public static Breath None => new(Vector3.One, Vector3.One);

    public static Breath Faint => new(new(0.95f, 1.1f, 1), new(1.03f, 0.9f, 1));

    public static Breath Plain => new(new(0.7f, 1.2f, 1), new(1.2f, 0.8f, 1));

    public static Breath Deep => new(new(0.6f, 1.3f, 1), new(1.3f, 0.6f, 1));

    /// <param name="gap">Seconds until the breath; below 0 while it is drawn.</param>
    public Vector3 ScaleAt(float gap) => Bezier.GetPoint(Vector3.One, Stretch, Squash, Vector3.One, -gap / Length);
}
