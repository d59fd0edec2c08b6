using Engine.Graphics;
using Engine.Skeletons;

/// <summary>What models and effects alike do to their skeletons.</summary>
internal static class SkeletonGraphicExtensions
{
    /// <summary>At 0 it is also frozen, and so costs nothing.</summary>
    public static void RunAt(this SkeletonGraphic graphic, float timeScale)
    {
        graphic.TimeScale = timeScale;
        graphic.IsFrozen = timeScale == 0;
    }

    /// <summary>A copy of a material that all figures share, with the textures of this one.</summary>
    public static Material CopyWithOwnTextures(this SkeletonGraphic graphic, Material look)
    {
        var copy = new Material(look);
        foreach (string texture in (ReadOnlySpan<string>)["_MainTex", "_AlphaTex"])
        {
            if (graphic.Material is { } own && own.Has(texture))
                copy.SetTexture(texture, own.GetTexture(texture));
        }
        return copy;
    }
}
