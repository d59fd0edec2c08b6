/*
 * Checks how transforms and rectangles compute placement, angles and order within a hierarchy.
 * Each test builds a few objects, sets local or anchored values and compares what the world-side
 * properties give back. AssertNear allows for rounding where rotations or scales are multiplied;
 * exact equality is used where the value must come back unchanged. The rectangle tests work on
 * RectTransform, which takes the place of an object's plain Transform when it is added.
 */
using System.Numerics;
using Engine.Scene;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class TransformTests : EngineTest
{
    /// <summary>
    /// The third row tells the order: z turns the x axis onto y, then x turns that onto z. The
    /// fourth adds y, which turns z back onto x. Another order would give other axes.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 90, 0, 1, 0)]
    [InlineData(0, 90, 0, 0, 0, -1)]
    [InlineData(90, 0, 90, 0, 0, 1)]
    [InlineData(90, 90, 90, 1, 0, 0)]
    public void Rotation_applies_z_then_x_then_y(float x, float y, float z, float toX, float toY, float toZ)
    {
        Transform turned = new SceneObject().Transform;
        turned.LocalEulerAngles = new(x, y, z);
        AssertNear(new(toX, toY, toZ), turned.PointToWorld(Vector3.UnitX));
    }

    [Fact]
    public void Angles_read_back_as_set_until_the_rotation_changes_in_another_way()
    {
        Transform turned = new SceneObject().Transform;
        turned.LocalEulerAngles = new(0, 540, -90);
        // Angles are brought into 0 to 360: 540 becomes 180 and -90 becomes 270. The later turn by
        // 100 takes 270 to 370, which reads as 10.
        Assert.Equal(new(0, 180, 270), turned.LocalEulerAngles);

        turned.Rotate(new(0, 0, 100));
        AssertNear(new(0, 180, 10), turned.LocalEulerAngles);
    }

    /// <summary>
    /// With its local placement kept, (3, 4) is doubled to (6, 8), turned by 90 degrees to (-8, 6)
    /// and moved by 10 to (2, 6), and the scale becomes 2. With its world placement kept, nothing
    /// visible changes.
    /// </summary>
    [Theory]
    [InlineData(true, 3, 4, 1)]
    [InlineData(false, 2, 6, 2)]
    public void A_child_keeps_either_its_world_or_its_local_placement(bool keepWorld, float x, float y, float scale)
    {
        (Transform parent, Transform child) = (new SceneObject().Transform, new SceneObject().Transform);
        (parent.Position, parent.LocalEulerAngles, parent.LocalScale) = (new(10, 0, 0), new(0, 0, 90), new(2));
        child.Position = new(3, 4, 0);
        child.SetParent(parent, keepWorld);
        AssertNear(new(x, y, 0), child.Position);
        AssertNear(new(scale), child.WorldScale);

        // Whichever placement was kept, the child follows its parent from then on.
        parent.Position += Vector3.UnitX;
        AssertNear(new(x + 1, y, 0), child.Position);
    }

    [Fact]
    public void Tiny_offsets_survive_and_a_scale_of_zero_gives_zero()
    {
        Transform outer = new SceneObject().Transform;
        Transform inner = Make<Transform>(outer);
        (outer.LocalScale, inner.LocalScale) = (new(100), new(0.01f));
        // The scales cancel out, 100 times 0.01, so the offset must arrive at full size and not be
        // rounded away as negligible.
        Assert.Equal(0.00001, inner.PointToWorld(new(0, 0, 0.00001f)).Z, 9);

        // Going back to local space divides by the scale. The x axis has none, and must give 0
        // rather than infinity or NaN.
        inner.LocalScale = new(0, 0.01f, 0.01f);
        AssertNear(new(0, 5, 5), inner.PointToLocal(new(5)));
    }

    [Fact]
    public void Siblings_keep_their_order_and_nothing_goes_below_itself()
    {
        Transform parent = new SceneObject().Transform;
        Transform[] children = [.. "abcd".Select(name => Make<Transform>(parent, name.ToString()))];
        // Moving c first gives c a b d. The index 99 is beyond the end and puts a last: c b d a.
        children[2].MoveFirst();
        children[0].SiblingIndex = 99;
        // Refused with an error, since the new parent is a child of this one and the hierarchy
        // would become a loop.
        parent.SetParent(children[1]);

        Assert.Equal("cbda", string.Concat(Enumerable.Range(0, 4).Select(index => parent.Child(index).Name)));
        Assert.Equal([3, 1, 0, 2], children.Select(child => child.SiblingIndex));
        Assert.Null(parent.Parent);
        ExpectError("lies below it");
    }

    /// <summary>
    /// The parent is 200 wide with its pivot at a quarter; the child has a size delta of 40 and an anchored position of 10.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f, 0.5f, 40, 80)]
    [InlineData(0, 0, 0, -40, 0)]
    [InlineData(1, 1, 1, 120, 160)]
    [InlineData(0, 1, 0.5f, -60, 180)]
    [InlineData(0.25f, 0.75f, 0, 10, 150)]
    public void A_rectangle_hangs_between_its_anchors(float anchorMin, float anchorMax, float pivot, float left, float right)
    {
        // The parent reaches from -50 to 150. In the fourth row the anchors span all 200, so the
        // child is 240 wide; its pivot lies at the middle, 50, plus 10, which gives 60 - 120 = -60
        // and 60 + 120 = 180.
        RectTransform parent = Make<RectTransform>();
        RectTransform child = Make<RectTransform>(parent);
        (child.AnchorMin, child.AnchorMax, child.Pivot) = (new(anchorMin), new(anchorMax), new(pivot));
        (child.SizeDelta, child.AnchoredPosition) = (new(40), new(10));
        (parent.SizeDelta, parent.Pivot) = (new(200), new(0.25f));

        // Corners start at the lower left and run clockwise. The parent was sized after the child
        // was set up, so the child has to follow later changes.
        Assert.Equal([new(left, left, 0), new(left, right, 0), new(right, right, 0), new(right, left, 0)], child.WorldCorners);
        Assert.Equal(new Vector2(right - left), child.Rect.Size);
    }

    [Fact]
    public void Offsets_and_positions_are_other_views_of_the_same_rectangle()
    {
        RectTransform child = Make<RectTransform>(Make<RectTransform>());
        (child.AnchorMin, child.AnchorMax) = (Vector2.Zero, Vector2.One);
        (child.OffsetMin, child.OffsetMax) = (new(10, 20), new(-30, 0));
        // In a parent of 100 by 100, the offsets leave x from 10 to 70 and y from 20 to 100. The
        // centre (40, 60) is (-10, 10) away from the parent's.
        Assert.Equal((new Vector2(60, 80), new Vector2(-10, 10)), (child.Size, child.AnchoredPosition));

        child.Position = new(5, 5, 2);
        Assert.Equal((new Vector3(5, 5, 2), new Vector2(25, 15)), (child.AnchoredPosition3D, child.OffsetMin));
    }

    [Fact]
    public void A_rectangle_replaces_the_plain_transform_in_its_place()
    {
        Transform parent = new SceneObject().Transform;
        Transform plain = Make<Transform>(parent);
        Transform child = Make<Transform>(plain);
        // A second child, so that the check of index 0 shows that the rectangle took over the
        // place and was not appended.
        Make<Transform>(parent);
        plain.LocalPosition = new(3, 4, 5);
        RectTransform rect = plain.Owner.Add<RectTransform>();

        // The variable still holds a reference; the engine's own == reports a destroyed object as
        // null, so Assert.Null would not do here.
        Assert.True(plain == null);
        Assert.Same(rect, parent.Child(0));
        Assert.Same(rect, child.Parent);
        Assert.Equal(new(3, 4, 5), child.Position);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual}");
}
