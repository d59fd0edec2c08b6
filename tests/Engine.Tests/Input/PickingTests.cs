/*
 * Casts rays at colliders and checks what they meet, how far away and in what order; a last test
 * lets a body spin and fall. The helper At doubles the scale of each collider, so a box or sphere
 * reaches one unit from its centre, and the expected distances rest on that.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class PickingTests : EngineTest
{
    /// <summary>
    /// From depth 10 the near side of box and sphere lies at 9. The offset goes into both x and y,
    /// so 0.9 is about 1.27 from the axis: inside the box, outside the sphere. The scaled triangle
    /// ends at x + y = 2, so 0.4 hits and 1.1 misses.
    /// </summary>
    [Theory]
    [InlineData(ColliderShape.Box, 0.9f, 9f)]
    [InlineData(ColliderShape.Box, 1.1f, null)]
    [InlineData(ColliderShape.Sphere, 0, 9f)]
    [InlineData(ColliderShape.Sphere, 0.9f, null)]
    [InlineData(ColliderShape.Mesh, 0.4f, 10f)]
    [InlineData(ColliderShape.Mesh, 1.1f, null)]
    [InlineData(ColliderShape.Box2D, 0, null)]
    public void A_ray_meets_a_scaled_shape_at_its_distance_in_the_world(ColliderShape shape, float offset, float? distance)
    {
        Collider collider = At(10, shape);
        collider.Mesh = new Mesh { Positions = [Vector3.Zero, Vector3.UnitX, Vector3.UnitY], Indices = [0, 1, 2] };

        Assert.Equal(distance, collider.DistanceAlong(new Ray(new Vector3(offset, offset, 0), Vector3.UnitZ)));
    }

    [Fact]
    public void Only_live_colliders_within_length_and_layers_are_found_the_nearest_first()
    {
        Collider far = At(20, ColliderShape.Box), near = At(5, ColliderShape.Sphere), flat = At(3, ColliderShape.Box2D);
        At(-5, ColliderShape.Box);
        At(7, ColliderShape.Box).IsEnabled = false;
        far.Owner.LayerName = "UI";
        var ray = new Ray(Vector3.Zero, Vector3.UnitZ);

        Assert.Equal([near.Owner, far.Owner], Picking.Along(ray).Select(hit => hit.Object));
        Assert.Equal(near.Owner, Assert.Single(Picking.Along(ray, length: 10)).Object);
        Assert.Equal(far.Owner, Assert.Single(Picking.Along(ray, layers: LayerMask.Nothing.With(far.Owner.Layer))).Object);
        // Flat colliders answer only to a point in the plane, whatever their depth; the rays above
        // passed through this one.
        Assert.Equal(flat.Owner, Assert.Single(Picking.At(new Vector2(0.9f))).Object);
        Assert.Empty(Picking.At(new Vector2(1.1f)));
    }

    [Fact]
    public void A_body_spins_in_radians_and_falls_anew_with_each_showing()
    {
        var body = Make<Body>();
        body.AngularVelocity = new Vector3(0, 0, MathF.PI / 2);
        Pass(1);

        Assert.Equal(90, body.Transform.EulerAngles.Z, 0.1);
        Assert.Equal(-5, body.Transform.Position.Y, 0.1);

        body.Owner.Active = false;
        body.Owner.Active = true;
        Pass(1);
        // The second fall starts from rest and adds another 5. Had the speed been kept, the body
        // would be near -20.
        Assert.Equal(-10, body.Transform.Position.Y, 0.2);
    }

    private static Collider At(float depth, ColliderShape shape)
    {
        var collider = Make<Collider>();
        collider.Shape = shape;
        collider.Transform.Position = Vector3.UnitZ * depth;
        collider.Transform.LocalScale = new Vector3(2);
        return collider;
    }
}
