using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Changes the mesh of the graphic on its object, directly after that is filled and after the effects added before it.</summary>
public abstract class MeshEffect : Component
{
    public Graphic? Graphic => Owner?.Get<Graphic>();

    public override void Enabled() => Graphic?.MarkVertices();

    public override void Disabled() => Graphic?.MarkVertices();

    public abstract void Modify(MeshBuilder mesh);

    /// <summary>Stores a value on which the effect depends.</summary>
    protected void SetShape<T>(ref T place, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(place, value))
            Graphic?.MarkVertices();
        place = value;
    }
}
