using System.Numerics;
using Engine.Graphics;

namespace Engine.UI;

/// <summary>One copy of the graphic behind it.</summary>
public class ShadowEffect : OffsetEffect
{
    public override void Modify(MeshBuilder mesh) => AddCopies(mesh, [Vector2.One]);
}
