/// <summary>Sparks that fly from one object to another, over the floor and its displays.</summary>
public sealed class SparksPart : Part
{
    private const float TailInterval = 0.025f;

    /// <summary>The sizes of a spark and of those that trail behind it.</summary>
    private static readonly float[] Sizes = [1, 0.65f, 0.4f];

    /// <summary>Hidden. What flies are copies.</summary>
    public required SceneObject spark;

    /// <param name="arc">How far it rises above the straight way.</param>
    public void Send(Transform from, Transform to, float seconds, float arc, float delay = 0)
    {
        foreach (var (index, size) in Sizes.Index())
        {
            SceneObject flyer = spark.CopyAt(from);
            flyer.Active = false;
            flyer.Transform.LocalScale = new Vector3(size, size, 1);
            flyer.Transform.Fly(from, to, seconds, arc).Ease(Ease.InOutSine).Delay(delay + index * TailInterval)
                .OnStart(() => flyer.Active = true).OnComplete(() => EngineObject.Destroy(flyer));
        }
    }
}
