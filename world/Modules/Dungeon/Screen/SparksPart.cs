/// <summary>Sparks that fly from one object to another, over the floor and its displays.</summary>
public sealed class SparksPart : Part
{
    public static readonly Color Warm = Color.FromRgb(0xFFDD94), Healing = Color.FromRgb(0x8EDDB9);

    private const float TailInterval = 0.025f;

    /// <summary>The sizes of a spark and of those that trail behind it.</summary>
    private static readonly float[] Sizes = [1, 0.65f, 0.4f];

    /// <summary>A pattern, whose pictures are tinted.</summary>
    public required SceneObject spark;

    /// <param name="arc">How far it rises above the straight way.</param>
    public void Send(Transform from, Transform to, Color color, float seconds, float arc, float delay = 0)
    {
        foreach (var (index, size) in Sizes.Index())
        {
            SceneObject flyer = spark.CopyAt(from);
            flyer.Active = false;
            flyer.Transform.LocalScale = new Vector3(size, size, 1);
            foreach (Graphic picture in flyer.GetAllBelow<Graphic>(inactive: true))
                picture.Color = color;
            flyer.Transform.Fly(from, to, seconds, arc).Ease(Ease.InOutSine).Delay(delay + index * TailInterval)
                .OnStart(() => flyer.Active = true).OnComplete(() => EngineObject.Destroy(flyer));
        }
    }
}
