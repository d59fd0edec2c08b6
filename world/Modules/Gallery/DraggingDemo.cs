/// <summary>Decides what a drop means, and sets up drawer and pages.</summary>
public sealed class DraggingDemo : ScriptComponent
{
    public UIDragCollisionDetectGroup Group = null!;
    public Text Report = null!;
    public PanelDragControl Drawer = null!;

    /// <summary>The window, the panel and its companion.</summary>
    public SceneObject[] DrawerParts = [];
    public RecruitMove Pages = null!;

    public override void OnStart()
    {
        // Comes before the subscriptions, which assert that the signals of the group exist.
        Group.InitColliderFunction();
        Group.OnDragStart!.Add((dragged, _) => Lift(dragged));
        Group.OnCollideEnter!.Add((dragged, other) => Light(other!, true, $"The {dragged.Name} is over the {other!.Name}."));
        Group.OnCollideExit!.Add((dragged, other) => Light(other!, false, $"The {dragged.Name} is on its way."));
        Group.OnDragPerform!.Add((dragged, other) => Swap(dragged, other!));
        Group.OnDragCancel!.Add((dragged, _) => SendHome(dragged));
        Group.OnItemClick!.Add((clicked, _) => Report.Content = $"That was a click on the {clicked.Name}.");
        Group.Init();

        Drawer.InitDragProperty(1, null, null, DrawerParts[0], DrawerParts[1], DrawerParts[2]);
        Drawer.CanDrag = true;
        Pages.OnNum.Add(_ => Pages.btn());
        Pages.btn();
    }

    private static void Lift(UIDragCollisionDetectItem item)
    {
        // A drag may begin while the item is still gliding home, and that tween would go on
        // pulling it away from the pointer.
        Tween.KillAllOn(item.Transform);
        item.Transform.MoveLast();
    }

    private static void SendHome(UIDragCollisionDetectItem item) =>
        item.Transform.TweenLocalPosition(item.dragItemFlag!.InitPosition, 0.25f).Ease(Ease.OutBack);

    private void Light(UIDragCollisionDetectItem item, bool isLit, string report)
    {
        // Each item needs a child named "Chosen", or the lookup has nothing to switch.
        item.Transform.FindChild("Chosen")!.Owner.Active = isLit;
        Report.Content = report;
    }

    private void Swap(UIDragCollisionDetectItem dragged, UIDragCollisionDetectItem other)
    {
        // The homes change places before either item is sent off, because SendHome reads
        // InitPosition. With homes at 0 and 100, the item dragged from 0 glides to 100 and the
        // other to 0, and a later cancelled drag returns to the new home.
        UIDargItemFlag first = dragged.dragItemFlag!;
        UIDargItemFlag second = other.dragItemFlag!;
        (first.InitPosition, second.InitPosition) = (second.InitPosition, first.InitPosition);
        SendHome(dragged);
        SendHome(other);
        // Puts out the light here too, without counting on an exit event after the drop.
        Light(other, false, "Swapped.");
    }
}
