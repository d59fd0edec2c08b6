/*
 * Packs forces into a flat list of floats, five to a force, and sends it to the image's live
 * material. EachFrame takes them from the assist images through Follow if that array has entries,
 * else from _forces through Write. Both fill _resultCache, which is kept between frames, so Follow
 * can leave old values standing while Write starts afresh. A change to the layout must be made in
 * Write, Follow and FORCE_VALUE_COUNT together.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Hands the material of the <see cref="UICrushImage"/> beside it its forces in every frame.</summary>
public sealed class UICrushImageAssistant : Component
{
    /// <summary>1, x, y, the radius and the diameter.</summary>
    public const int FORCE_VALUE_COUNT = 5;

    private static readonly PropertyId
        Forces = "_Forces",
        ForcesCount = "_ForcesCount",
        Magnification = "_Magnification",
        AttenuationRate = "_AttenuationRate";

    [Authored]
    internal UICrushImageForce[]? _forces;

    /// <summary>Where there are any, their places and widths are the forces, and the three numbers below count.</summary>
    [Authored]
    internal Image?[]? _forceAssistImages;

    [Authored]
    internal float _MagnificationMultiplifier = 1, _Magnification = 50, _AttenuationRate = 0.5f;

    private readonly List<float> _resultCache = [];
    private Image? _image;

    public static List<float> ConvertToFloatArray(UICrushImageForce[]? forces)
    {
        List<float> values = [];
        Write(values, forces);
        return values;
    }

    public override void Created() => _image = this.Get<Image>();

    public override void EachFrame()
    {
        if (_image.LiveMaterial() is not { } material)
            return;

        if (_forceAssistImages is { Length: > 0 } images)
        {
            Follow(images);
            material.SetInt(ForcesCount, images.Length);
            material.SetFloat(Magnification, _Magnification * _MagnificationMultiplifier);
            material.SetFloat(AttenuationRate, _AttenuationRate);
        }
        else
        {
            Write(_resultCache, _forces);
            // Magnification and attenuation are not sent here, so the material keeps the values it
            // has.
            material.SetInt(ForcesCount, _forces?.Length ?? 0);
        }
        material.SetFloats(Forces, CollectionsMarshal.AsSpan(_resultCache));
    }

    private static void Write(List<float> values, UICrushImageForce[]? forces)
    {
        values.Clear();
        // A force at (10, 20) with r = -5 becomes 1, 10, 20, 5, 10.
        foreach (UICrushImageForce force in forces ?? [])
            values.AddRange(1, force.x, force.y, Math.Abs(force.r), 2 * Math.Abs(force.r));
        // One force of zeros keeps the list from being empty, while EachFrame still sends a count
        // of 0.
        if (values.Count == 0)
            values.AddRange(0, 0, 0, 0, 0);
    }

    /// <summary>An image that is missing keeps the values that it had.</summary>
    private void Follow(Image?[] images)
    {
        int count = images.Length * FORCE_VALUE_COUNT;
        // Every slot must exist before a force is copied into it. A new length sets them all to
        // zero, so a missing image then has zeros to keep.
        if (_resultCache.Count != count)
        {
            _resultCache.Clear();
            _resultCache.AddRange(new float[count]);
        }
        for (int i = 0; i < images.Length; i++)
        {
            if (images[i] == null)
                continue;

            RectTransform area = images[i]!.RectTransform;
            Vector3 middle = Transform.PointToLocal(area.Position);
            // Half the size is brought into this object's space and only its X distance counts: a
            // width of 80 gives 40 when neither scale nor rotation lies between the two.
            float radius = Math.Abs(Transform.PointToLocal(area.PointToWorld(area.SizeDelta.To3D() / 2)).X - middle.X);
            ReadOnlySpan<float> force = [1, middle.X, middle.Y, radius, 2 * radius];
            force.CopyTo(CollectionsMarshal.AsSpan(_resultCache)[(i * FORCE_VALUE_COUNT)..]);
        }
    }
}
