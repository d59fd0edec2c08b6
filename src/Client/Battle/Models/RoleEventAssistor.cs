using Engine;
using Engine.Graphics;
using Engine.UI;

/// <summary>An unseen rectangle that takes the pointer for a model, and passes drags on to the panel that the model stands in.</summary>
public sealed class RoleEventAssistor : Graphic, IDragBegin, IDrag, IDragEnd
{
    public PanelDragControl? DragEventController { get; set; }

    private PanelDragControl? Panel => DragEventController.OrNull();

    public override void FillMesh(MeshBuilder mesh) => mesh.Clear();

    public void DragBegin(PointerEvent pointer) => Panel?.OnBeginDrag(pointer);

    public void Drag(PointerEvent pointer) => Panel?.OnDrag(pointer);

    public void DragEnd(PointerEvent pointer) => Panel?.OnEndDrag(pointer);
}
