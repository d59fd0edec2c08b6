using System.Numerics;

namespace Engine.Tests;

public sealed class ValueTests
{
    [Theory]
    [InlineData("#F80", "FF8800FF")]
    [InlineData("#F808", "FF880088")]
    [InlineData("#0a1220", "0A1220FF")]
    [InlineData("#0A122080", "0A122080")]
    [InlineData("red", "FF0000FF")]
    [InlineData("#12345", null)]
    [InlineData("#GG0000", null)]
    [InlineData("", null)]
    public void Colours_are_read_from_mark_up(string text, string? expected)
    {
        Assert.Equal(expected != null, Color.TryParseHtml(text, out Color color));
        Assert.Equal(expected ?? "00000000", color.ToHtml(withAlpha: true));
    }

    [Theory]
    [InlineData(-1, 2)]
    [InlineData(0.5f, 3)]
    [InlineData(5, 6)]
    [InlineData(float.NaN, 2)]
    public void A_curve_follows_its_slopes_and_holds_its_ends(float time, float value) =>
        Assert.Equal(value, Curve.Linear(0, 2, 2, 6).Evaluate(time), 0.0001f);

    [Fact]
    public void A_gradient_blends_colours_and_alphas_apart()
    {
        var gradient = new Gradient([new(1, Color.White), new(0, Color.Black)], [new(0.5f, 1), new(1, 0)]);
        Assert.Equal(new Color(0.75f, 0.75f, 0.75f, 0.5f), gradient.Evaluate(0.75f));
        Assert.Equal(Color.White, new Gradient().Evaluate(0.3f));
    }

    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(-80, 200, 359)]
    [InlineData(90, 40, 25)]
    [InlineData(170, 0, 0)]
    public void Euler_angles_read_back_as_the_same_rotation(float x, float y, float z)
    {
        Quaternion rotation = Rotations.FromEuler(x, y, z);
        Assert.InRange(Rotations.Angle(rotation, Rotations.FromEuler(rotation.ToEuler())), 0, 0.1f);
    }

    [Fact]
    public void Angles_apply_z_then_x_then_y() =>
        Assert.InRange(Vector3.Distance(Vector3.UnitZ, Vector3.Transform(Vector3.UnitX, Rotations.FromEuler(90, 0, 90))), 0, 0.0001f);

    [Fact]
    public void Whole_random_numbers_repeat_by_seed_and_leave_out_the_far_end()
    {
        int[] Draw(RandomSource source) => [.. Enumerable.Range(0, 100).Select(_ => source.Range(1, 4))];
        Assert.Equal(Draw(new RandomSource(7)), Draw(new RandomSource(7)));
        Assert.Equal([1, 2, 3], Draw(new RandomSource(7)).Distinct().Order());
    }
}
