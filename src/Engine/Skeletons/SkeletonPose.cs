/*
 * Holds one figure's bones and slots in arrays numbered as in the skeleton data, and turns them
 * into quads. For each new pose SkeletonPlayer calls Rest, then Apply for each track from the
 * lowest up, so that later calls overwrite earlier ones. Fill then works out the bone matrices and
 * adds a quad for each slot whose attachment the index knows.
 */
using System.Numerics;
using Engine.Graphics;

namespace Engine.Skeletons;

/// <summary>One figure's bones and slots as the animations of this frame leave them, and the quads that show it.</summary>
internal sealed class SkeletonPose
{
    private readonly SkeletonData _data;
    private readonly bool _flipX;
    private readonly SkeletonIndex _index;
    private readonly BoneState[] _bones;
    private readonly SlotState[] _slots;

    public SkeletonPose(SkeletonData data, string? skin, bool flipX)
    {
        (_data, _flipX) = (data, flipX);
        _bones = new BoneState[data.Bones.Count];
        _slots = new SlotState[data.Slots.Count];
        _index = data.IndexFor(skin ?? "");
        for (int i = 0; i < _bones.Length; i++)
            _bones[i].Parent = _index.Parents[i];
        for (int i = 0; i < _slots.Length; i++)
            _slots[i].Bone = _index.BonesOfSlots[i];
        Rest();
    }

    public void Rest()
    {
        for (int i = 0; i < _bones.Length; i++)
        {
            SkeletonData.Bone bone = _data.Bones[i];
            _bones[i].Position = bone.Position;
            _bones[i].Rotation = bone.Rotation;
            _bones[i].Scale = bone.Scale;
        }
        for (int i = 0; i < _slots.Length; i++)
        {
            _slots[i].Color = _data.Slots[i].Color;
            // A cleared slot stays empty through every Rest, so its attachment from the data does
            // not come back; attachment keys applied afterwards still fill it.
            _slots[i].Attachment = _slots[i].IsCleared ? null : _data.Slots[i].Attachment;
        }
    }

    public void ClearSlot(string name)
    {
        if (!_index.Slots.TryGetValue(name, out int number))
            return;

        _slots[number].IsCleared = true;
        _slots[number].Attachment = null;
    }

    /// <summary>Sets what the animation has keys for; the rest stays as lower tracks left it.</summary>
    public void Apply(SkeletonAnimation animation, float time)
    {
        foreach (SkeletonAnimation.BoneKeys keys in animation.Bones)
        {
            if (_index.Bones.TryGetValue(keys.Bone, out int number))
                Apply(keys, _data.Bones[number], ref _bones[number], time);
        }
        foreach (SkeletonAnimation.SlotKeys keys in animation.Slots)
        {
            if (_index.Slots.TryGetValue(keys.Slot, out int number))
                Apply(keys, _data.Slots[number], ref _slots[number], time);
        }
    }

    public void Fill(MeshBuilder mesh, Color tint)
    {
        if (_data.Picture == null)
            return;

        // Mirroring sits at the root and everything below inherits it: with _flipX, a parentless
        // bone at x 10 lands at -10.
        var root = Matrix3x2.CreateScale(_flipX ? -1 : 1, 1);
        // One pass is enough because a parent has a lower number than its child, so its ToFigure
        // is already up to date. The ref writes the matrix into the array, not into a copy.
        foreach (ref BoneState bone in _bones.AsSpan())
        {
            Matrix3x2 local = Matrix3x2.CreateScale(bone.Scale) * Matrix3x2.CreateRotation(float.DegreesToRadians(bone.Rotation));
            local.Translation = bone.Position;
            bone.ToFigure = local * (bone.Parent < 0 ? root : _bones[bone.Parent].ToFigure);
        }

        var pictureSize = new Vector2(_data.Picture.Width, _data.Picture.Height);
        for (int i = 0; i < _slots.Length; i++)
        {
            SlotState slot = _slots[i];
            if (_index.Attachments.TryGetValue((_data.Slots[i].Name, slot.Attachment), out SkeletonData.Attachment? shown))
                AddQuad(mesh, shown, pictureSize, slot.Bone < 0 ? root : _bones[slot.Bone].ToFigure, slot.Color * tint);
        }
    }

    /// <summary>
    /// Keys count from the rest pose, not from what a lower track left: with a rest rotation of 30,
    /// a value of 15 gives 45 on any track. Scale keys are factors. A channel without keys keeps
    /// its value.
    /// </summary>
    private static void Apply(SkeletonAnimation.BoneKeys keys, SkeletonData.Bone rest, ref BoneState bone, float time)
    {
        if (keys.X != null)
            bone.Position.X = rest.Position.X + keys.X.Evaluate(time);
        if (keys.Y != null)
            bone.Position.Y = rest.Position.Y + keys.Y.Evaluate(time);
        if (keys.Rotation != null)
            bone.Rotation = rest.Rotation + keys.Rotation.Evaluate(time);
        if (keys.ScaleX != null)
            bone.Scale.X = rest.Scale.X * keys.ScaleX.Evaluate(time);
        if (keys.ScaleY != null)
            bone.Scale.Y = rest.Scale.Y * keys.ScaleY.Evaluate(time);
    }

    private static void Apply(SkeletonAnimation.SlotKeys keys, SkeletonData.Slot rest, ref SlotState slot, float time)
    {
        if (keys.Color != null)
            slot.Color = rest.Color * keys.Color.Evaluate(time);
        // The last listed key whose time has come wins, so the list must be in time order: with
        // keys at 0 and 0.5, time 0.3 takes the first. Before the first key the attachment stays.
        foreach (SkeletonAnimation.NameKey key in keys.Attachments)
        {
            if (key.Time <= time)
                slot.Attachment = key.Name;
        }
    }

    private static void AddQuad(MeshBuilder mesh, SkeletonData.Attachment shown, Vector2 pictureSize, Matrix3x2 toFigure, Color32 color)
    {
        // Dividing by the picture's size turns pixels into texture coordinates: 64 of 256 becomes
        // 0.25.
        mesh.AddQuad(shown.Area.Min, shown.Area.Max, color, shown.Region.Min / pictureSize, shown.Region.Max / pictureSize);
        // The quad was added in the bone's own space; its four corners, now the last in the mesh,
        // are moved here.
        foreach (ref UiVertex corner in mesh.Vertices[^4..])
            corner.Position = Vector2.Transform(corner.Position.To2D(), toFigure).To3D();
    }

    private struct BoneState
    {
        public int Parent;
        public Vector2 Position, Scale;
        public float Rotation;
        public Matrix3x2 ToFigure;
    }

    private struct SlotState
    {
        public int Bone;
        public Color Color;
        public string? Attachment;
        public bool IsCleared;
    }
}
