/*
 * Resolves the names in a skeleton's data to list positions once, so that a pose can work with
 * plain arrays. The constructor fills the tables in order: bones first, because slots look their
 * bones up, then the attachments of the skin.
 */
namespace Engine.Skeletons;

/// <summary>The names of a skeleton as numbers, for one skin. All figures of that skeleton and skin share it.</summary>
internal sealed class SkeletonIndex
{
    private readonly SkeletonData _data;

    public SkeletonIndex(SkeletonData data, string skin)
    {
        _data = data;
        foreach ((int number, SkeletonData.Bone bone) in data.Bones.Index())
        {
            // The parent is looked up before the bone itself is entered, so it must stand earlier
            // in the list; otherwise it is reported and becomes -1. SkeletonPose.Fill relies on
            // this.
            Parents.Add(BoneNumber(bone.Parent));
            Bones[bone.Name] = number;
        }
        foreach ((int number, SkeletonData.Slot slot) in data.Slots.Index())
        {
            BonesOfSlots.Add(BoneNumber(slot.Bone));
            Slots[slot.Name] = number;
        }

        // The first skin is the base. The named one overwrites entries of equal slot and name.
        Wear(data.Skins.FirstOrDefault());
        if (skin != "" && !Wear(data.FindSkin(skin)))
            data.ReportMissing("skin", skin);
    }

    public Dictionary<string, int> Bones { get; } = [];

    public Dictionary<string, int> Slots { get; } = [];

    /// <summary>By bone; -1 is none.</summary>
    public List<int> Parents { get; } = [];

    public List<int> BonesOfSlots { get; } = [];

    public Dictionary<(string Slot, string? Name), SkeletonData.Attachment> Attachments { get; } = [];

    private int BoneNumber(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return -1;
        if (Bones.TryGetValue(name, out int number))
            return number;
        _data.ReportMissing("bone", name);
        return -1;
    }

    private bool Wear(SkeletonData.Skin? skin)
    {
        foreach (SkeletonData.Attachment attachment in skin?.Attachments ?? [])
            Attachments[(attachment.Slot, attachment.Name)] = attachment;
        return skin != null;
    }
}
