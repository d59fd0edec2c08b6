/// <summary>Puts its object into a layer when it is told to.</summary>
public sealed class DynamicLayout : BaseLayout
{
    public void InitLayerContent(int layer) => EnterLayer(layer);
}
