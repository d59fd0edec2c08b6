using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Skeletons;

namespace Velquin.ContentPacker.Art;

/// <summary>A figure of the art as a skeleton at rest, in units of the drawing; the content gives it its animations.</summary>
/// <param name="Build">Its "data-rig", which tells what poses suit it.</param>
public sealed record Rig(string Path, string Build, SkeletonData Skeleton)
{
    /// <summary>The bone at the feet, from which all parts without a parent hang.</summary>
    private const string Root = "root";

    internal static Rig From(string path, Sheet sheet, Texture picture)
    {
        var skeleton = new SkeletonData { Picture = picture, Bones = [new() { Name = Root }], Skins = [new() { Name = "default" }] };
        AddBones(skeleton, sheet, null);
        if (sheet.Joints.FirstOrDefault(joint => !skeleton.Bones.Exists(bone => bone.Name == joint.Name)) is { } adrift)
            throw new ContentException($"the parents of the part \"{adrift.Name}\" run in a circle");

        foreach (var piece in sheet.Pieces)
        {
            var area = new Rect(-piece.Origin / sheet.Density, piece.Size / sheet.Density);
            skeleton.Slots.Add(new() { Name = piece.Name, Bone = piece.Name, Attachment = piece.Name });
            skeleton.Skins[0].Attachments.Add(new() { Slot = piece.Name, Name = piece.Name, Region = piece.PackedRect, Area = area });
        }
        return new Rig(path, sheet.Rig!, skeleton);
    }

    private static void AddBones(SkeletonData skeleton, Sheet sheet, Sheet.Joint? parent)
    {
        foreach (var joint in sheet.Joints.Where(joint => joint.Parent == parent?.Name))
        {
            var position = joint.Pivot - (parent?.Pivot ?? Vector2.Zero);
            skeleton.Bones.Add(new() { Name = joint.Name, Parent = parent?.Name ?? Root, Position = position });
            AddBones(skeleton, sheet, joint);
        }
    }
}
