/*
 * Hands one order to the live members of the group, and each adds it to its own initLayer, so
 * their spacing survives.
 */
using Engine.Scene;

/// <summary>Moves several layer properties together.</summary>
public sealed class LayerPropertyGroup : Component
{
    public BaseLayerProperty?[]? groups;

    /// <summary>
    /// A missing array counts as empty, and null entries are skipped.
    /// </summary>
    private IEnumerable<BaseLayerProperty> LiveMembers => (groups ?? []).Where(member => member != null)!;

    public override void Destroying() => groups = null;

    public void SetGroupLayer(int targetLayer)
    {
        foreach (BaseLayerProperty member in LiveMembers)
            member.SetLayerAddedInit(targetLayer);
    }

    public void ResetGroupLayer()
    {
        foreach (BaseLayerProperty member in LiveMembers)
            member.ResetLayer();
    }
}
