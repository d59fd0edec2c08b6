using Engine.Graphics;

namespace Engine.UI;

/// <summary>A component beside a graphic that has a say in the material it is drawn with.</summary>
public interface IMaterialModifier
{
    /// <summary>Answers the material to go on with.</summary>
    Material ModifyMaterial(Material material);
}
