using Engine;
using Engine.Skeletons;

/// <summary>Which graphic of an attached effect plays what, for one animation of the hero.</summary>
[Authored]
public struct WarriorSpineProperty
{
    public string? spineAdditionName;
    public SkeletonGraphic? spineAnimation;
    public string? spinePlayName;
}
