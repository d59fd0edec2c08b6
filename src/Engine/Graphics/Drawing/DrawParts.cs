using System.Numerics;
using Engine.Scene;

namespace Engine.Graphics;

/// <summary>A component that changes how its object, and all below it, is drawn. Asked also while it is disabled.</summary>
internal interface IDrawSetting
{
    void Apply(ref DrawScope scope);
}

/// <summary>A component with paints.</summary>
internal interface IPainter
{
    /// <summary>Hands its paints to <see cref="DrawOrder.Add"/>. Asked while live, after every setting of its object.</summary>
    void Submit(ref DrawScope scope);

    /// <summary>Brings its paints up to date, some time after it has joined the <see cref="RebuildQueue"/>.</summary>
    void Rebuild();

    void OnCulled(bool culled);
}

/// <summary>A painter that writes its quads straight into the vertex streams, in world space, whenever it or they have moved.</summary>
internal interface IQuadSource
{
    /// <summary>Writes every corner; those without a quad get no area. Answers whether it has written the UVs too.</summary>
    bool Write(Span<VertexPosition> corners, Span<VertexUv> uvs, in Matrix4x4 toWorld, float opacity);
}

/// <summary>A root canvas, as far as drawing needs to know it.</summary>
internal interface IDrawSpace
{
    Transform Transform { get; }

    /// <param name="camera">Null for the overlay, which comes after all cameras.</param>
    bool IsDrawnBy(Camera? camera);

    /// <summary>The matrix with its origin on the nearest whole pixel, unless it turns or scales against this space.</summary>
    Matrix4x4 OnWholePixel(in Matrix4x4 world);
}

/// <summary>Where something stands in the one order of drawing: by sorting layer, sorting order, and then as in the hierarchy.</summary>
internal readonly record struct SortOrder(int Layer, int Order)
{
    public long Value => ((long)Layer << 32) + Order;
}

internal enum StencilStep : byte
{
    /// <summary>Draws colour where the stencil has the depth; everywhere at depth 0.</summary>
    Test,

    /// <summary>Raises the stencil from the depth by one, where the shape is.</summary>
    Raise,

    /// <summary>Takes that back.</summary>
    Lower,
}

/// <summary>What neighbours must share, beside the material, to be drawn by one call.</summary>
/// <param name="Space">Null in the world, where <paramref name="SceneLayer"/> tells which cameras see it.</param>
internal readonly record struct DrawState(IDrawSpace? Space, int SceneLayer, ClipArea? Clip, int StencilDepth, StencilStep Stencil);

/// <summary>One use of a paint; that of a stencil mask has up to three.</summary>
internal readonly record struct DrawItem(Paint Paint, Transform Transform, DrawState State);
