/*
 * Turns the living particles into quads whenever Write is called, so that movement alone needs no
 * new mesh. FillMesh runs over the array's full length, and MakeRoom marks the mesh when that
 * grows. ScopeWithin finds the canvas whose scale Write then applies. Write refreshes the table of
 * looks by age, places four corners for each particle and adds uvs if the sheet has several
 * pictures.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.Particles;

// Drawing. The mesh only reserves a quad for each place in the array; the quads themselves go straight into the vertex streams.
public sealed partial class ParticleSystem : IQuadSource
{
    /// <summary>Colour and size are looked up, since a gradient or a curve is too slow to ask for each particle.</summary>
    private const int AgeSteps = 64;

    private readonly (Color32 Color, float Size)[] _lookByAge = new (Color32, float)[AgeSteps + 1];
    /// <summary>
    /// What the table was last filled from; null at first, so the first comparison fails and fills
    /// it.
    /// </summary>
    private (Gradient?, Curve?, Color)? _lookMadeFor;
    private UiParticles? _inCanvas;

    protected override Texture? MainTexture => Sprite?.Texture;

    private Vector4 WholeUv => Sprite?.OuterUv ?? new Vector4(0, 0, 1, 1);

    bool IQuadSource.Write(Span<VertexPosition> corners, Span<VertexUv> uvs, in Matrix4x4 toWorld, float opacity)
    {
        // The stream may have room for fewer quads than there are particles; the surplus is left
        // out.
        ReadOnlySpan<Particle> particles = _particles.AsSpan(0, Math.Min(Count, corners.Length / 4));
        RefreshLook(StartColor.WithAlpha(StartColor.A * opacity));
        float scale = _inCanvas?.Scale ?? 1;
        // The scale stretches the axes but not the origin, so the system grows in place.
        Vector4 right = toWorld.X * scale, up = toWorld.Y * scale, ahead = toWorld.Z * scale, origin = toWorld.W;
        bool dependsOnSpeed = SizeBySpeed.IsEnabled || ColorBySpeed.IsEnabled;
        Span<Vector4> written = MemoryMarshal.Cast<VertexPosition, Vector4>(corners);
        for (int i = 0; i < particles.Length; i++)
        {
            // Adding 0.5 before truncation picks the nearest step: age 0.5 gives 32, and age 1
            // gives 64, the table's last entry.
            ref readonly Particle particle = ref particles[i];
            (Color32 color, float size) = _lookByAge[float.ConvertToIntegerNative<int>(particle.Age * AgeSteps + 0.5f)];
            if (dependsOnSpeed)
                (color, size) = WithSpeed(particle.Velocity.Length(), color, size);

            Vector4 middle = origin + right * particle.Position.X + up * particle.Position.Y + ahead * particle.Position.Z;
            Vector2 edge = particle.HalfEdge * size;
            // These are the half diagonals, the half edge plus and minus its perpendicular. An
            // edge of (0.5, 0) gives (0.5, 0.5) and (0.5, -0.5), so the corners run lower left,
            // upper left, upper right, lower right.
            Vector4 rising = right * (edge.X - edge.Y) + up * (edge.X + edge.Y);
            Vector4 falling = right * (edge.X + edge.Y) + up * (edge.Y - edge.X);
            float colorBits = Unsafe.BitCast<Color32, float>(color);
            Span<Vector4> quad = written.Slice(i * 4, 4);
            quad[0] = Colored(middle - rising, colorBits);
            quad[1] = Colored(middle - falling, colorBits);
            quad[2] = Colored(middle + rising, colorBits);
            quad[3] = Colored(middle + falling, colorBits);
        }
        // Unused quads collapse into one point and cover nothing.
        written[(particles.Length * 4)..].Clear();

        bool flips = Sheet.Columns * Sheet.Rows > 1;
        if (flips)
            WriteUvs(particles, uvs);
        // False means that uvs was not touched, since FillMesh's coordinates already fit a single
        // picture.
        return flips;
    }

    protected override void FillMesh(MeshBuilder mesh)
    {
        for (int i = 0; i < _particles.Length; i++)
            mesh.AddQuad(Vector4.Zero, Color32.White, WholeUv);
    }

    private protected override DrawScope ScopeWithin(in DrawScope inherited)
    {
        _inCanvas = inherited.Space is null ? null : this.GetAbove<UiParticles>();
        return _inCanvas is null ? base.ScopeWithin(inherited) : inherited;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector4 Colored(Vector4 position, float colorBits) => position.AsVector128().WithElement(3, colorBits).AsVector4();

    private (Color32, float) WithSpeed(float speed, Color color, float size)
    {
        if (SizeBySpeed is { IsEnabled: true, Curve: { } curve })
            size *= curve.Evaluate(SizeBySpeed.ShareOf(speed));
        if (ColorBySpeed is { IsEnabled: true, Gradient: { } gradient })
            color *= gradient.Evaluate(ColorBySpeed.ShareOf(speed));
        return (color, size);
    }

    private void RefreshLook(Color tint)
    {
        // Opacity is part of the tint, so a fade refills the table too.
        if (_lookMadeFor == (ColorOverLifetime, SizeOverLifetime, tint))
            return;

        _lookMadeFor = (ColorOverLifetime, SizeOverLifetime, tint);
        for (int step = 0; step <= AgeSteps; step++)
        {
            float age = (float)step / AgeSteps;
            _lookByAge[step] = (tint * (ColorOverLifetime?.Evaluate(age) ?? Color.White), SizeOverLifetime?.Evaluate(age) ?? 1);
        }
    }

    private void WriteUvs(ReadOnlySpan<Particle> particles, Span<VertexUv> uvs)
    {
        Vector4 whole = WholeUv;
        for (int i = 0; i < particles.Length; i++)
        {
            Rect cell = Sheet.CellAt(particles[i].Age, whole);
            // The corners must keep the order in which Write places them, or pictures would appear
            // turned or mirrored.
            uvs[i * 4].Uv = cell.Min;
            uvs[i * 4 + 1].Uv = new Vector2(cell.XMin, cell.YMax);
            uvs[i * 4 + 2].Uv = cell.Max;
            uvs[i * 4 + 3].Uv = new Vector2(cell.XMax, cell.YMin);
        }
    }
}
