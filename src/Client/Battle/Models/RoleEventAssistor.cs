using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>An unseen rectangle that takes the pointer for a model, and passes drags on to the panel that the model stands in.</summary>
public sealed class RoleEventAssistor : Graphic, IDragBegin, IDrag, IDragEnd
{
    public Component? DragEventController { get; set; }

    private Component? Panel => DragEventController != null ? DragEventController : null;

    public override void FillMesh(MeshBuilder mesh) => mesh.Clear();

    public void DragBegin(PointerEvent pointer) => (Panel as IDragBegin)?.DragBegin(pointer);

    public void Drag(PointerEvent pointer) => (Panel as IDrag)?.Drag(pointer);

    public void DragEnd(PointerEvent pointer) => (Panel as IDragEnd)?.DragEnd(pointer);
}
