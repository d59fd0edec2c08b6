using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine.Graphics;

/// <summary>Takes vertices from local space into the world, two at a time: the innermost loop of a lively frame.</summary>
internal readonly ref struct VertexMover(Span<VertexPosition> local, Span<VertexPosition> positions)
{
    private readonly Span<VertexPosition> _local = local, _positions = positions;

    /// <summary>Puts a mesh at its place: the axes of the matrix count, its origin does not.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Move(int first, int count, in Matrix4x4 axes, Vector4 origin)
    {
        ref VertexPosition from = ref MemoryMarshal.GetReference(_local.Slice(first, count));
        ref VertexPosition to = ref MemoryMarshal.GetReference(_positions.Slice(first, count));
        int done = 0;
        if (Vector256.IsHardwareAccelerated)
        {
            Vector256<float> x = Twice(axes.X), y = Twice(axes.Y), z = Twice(axes.Z), start = Twice(origin);
            for (; done + 1 < count; done += 2)
            {
                Vector256<float> two = Vector256.LoadUnsafe(ref Unsafe.Add(ref from, done).Position.X);
                var sum = Vector256.MultiplyAddEstimate(x, Vector256.Shuffle(two, Vector256.Create(0, 0, 0, 0, 4, 4, 4, 4)), start);
                sum = Vector256.MultiplyAddEstimate(y, Vector256.Shuffle(two, Vector256.Create(1, 1, 1, 1, 5, 5, 5, 5)), sum);
                sum = Vector256.MultiplyAddEstimate(z, Vector256.Shuffle(two, Vector256.Create(2, 2, 2, 2, 6, 6, 6, 6)), sum);
                Vector256.ConditionalSelect(Vector256.Create(-1, -1, -1, 0, -1, -1, -1, 0).AsSingle(), sum, two)
                    .StoreUnsafe(ref Unsafe.Add(ref to, done).Position.X);
            }
        }
        for (; done < count; done++)
        {
            ref VertexPosition one = ref Unsafe.Add(ref from, done);
            Unsafe.Add(ref to, done) = new VertexPosition(Along(axes, origin, one.Position).AsVector3(), one.Color);
        }
    }

    /// <summary>The point that lies so far along the axes of the matrix from an origin.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector4 Along(in Matrix4x4 axes, Vector4 origin, in Vector3 distances)
    {
        origin = Vector4.MultiplyAddEstimate(axes.X, new Vector4(distances.X), origin);
        origin = Vector4.MultiplyAddEstimate(axes.Y, new Vector4(distances.Y), origin);
        return Vector4.MultiplyAddEstimate(axes.Z, new Vector4(distances.Z), origin);
    }

    private static Vector256<float> Twice(Vector4 row) => Vector256.Create(row.AsVector128());
}
