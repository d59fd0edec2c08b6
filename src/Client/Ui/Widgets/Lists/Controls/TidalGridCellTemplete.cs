using Engine.Scene;

/// <summary>A slot of a <see cref="TidalGridCell"/>.</summary>
public sealed class TidalGridCellTemplete : Component
{
    public IlBehaviourAdapter? GetILObject() => this.Get<IlBehaviourAdapter>();
}
