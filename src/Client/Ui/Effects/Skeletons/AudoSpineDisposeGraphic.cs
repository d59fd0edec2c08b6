using Engine.Scene;
using Engine.Skeletons;

/// <summary>Hands a skeleton to the step that releases its assets when the object is destroyed. Scripts give that step its work.</summary>
public sealed class AudoSpineDisposeGraphic : Component
{
    /// <summary>Null takes the one beside it.</summary>
    public SkeletonGraphic? graphic;

    public override void Created()
    {
        if (graphic == null)
            graphic = this.Get<SkeletonGraphic>();
    }

    public override void Destroying()
    {
        ObjectUtils.DisposeSpineAssets(null, graphic);
        graphic = null;
    }
}
