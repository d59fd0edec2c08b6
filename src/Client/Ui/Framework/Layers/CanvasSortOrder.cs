using Engine.Scene;
using Engine.UI;

/// <summary>Gives a top-level canvas the fixed sorting order of its role.</summary>
public sealed class CanvasSortOrder : Component
{
    public Order order;

    private static readonly Order[] sort = [Order.Game, Order.Guide, Order.Loading, Order.Login, Order.Tip, Order.Update, Order.Splash];

    /// <summary>The named places in the order of canvases.</summary>
    public enum Order
    {
        Game,
        Login,
        Guide,
        Loading,
        Tip,
        Update,
        Splash,
    }

    public override void Created() => this.Get<Canvas>()?.SortingOrder = GetSortingOrder(order);

    public static int GetSortingOrder(Order order) => Array.IndexOf(sort, order);
}
