using Pbdef;

/// <summary>The effect that a skill shows on every target of one kind of instant action.</summary>
public sealed class ActiveResConf
{
    /// <summary>The kind of instant action, a <see cref="NormalInstanceActionId"/>.</summary>
    public int InstanceId { get; set; }

    /// <summary>Frames by which the effect starts later.</summary>
    public int ResourcesStartFrameVelocity { get; set; }

    public int BonePoint { get; set; }

    public bool OnHeroDown { get; set; }

    public float VelocityX { get; set; }

    public float VelocityY { get; set; }

    public string? ResName { get; set; }

    public string? AniName { get; set; }

    public void Dispose()
    {
        ResName = null;
        AniName = null;
    }

    internal static ActiveResConf From(TimePointResDataItem stored) => new()
    {
        InstanceId = (int)stored.InstanceId,
        ResourcesStartFrameVelocity = (int)stored.ResourcesStartFrameVelocity,
        BonePoint = (int)stored.BonePoint,
        OnHeroDown = stored.OnHeroDown,
        VelocityX = stored.VelocityX,
        VelocityY = stored.VelocityY,
        ResName = stored.ResName,
        AniName = stored.AniName,
    };
}
