/*
 * Checks that sorting layers, scales and screen adaptation reach a particle system below an
 * effect. The constructor makes the effect inactive, so a test can add the component under
 * examination and set its fields before Active = true lets it start. Results are then read mostly
 * from _sparks, the child system that the tests share.
 */
using System.Numerics;
using Engine;
using Engine.Particles;
using Engine.Platform;
using Engine.Scene;

namespace Client.Tests;

public sealed class ParticleTests : WidgetTest
{
    private readonly SceneObject _effect;
    private readonly ParticleSystem _sparks;

    public ParticleTests()
    {
        _effect = new SceneObject { Active = false };
        _sparks = Make<ParticleSystem>(_effect.Transform);
    }

    [Fact]
    public void An_order_given_before_the_effect_is_made_is_applied_then()
    {
        // The null beside _sparks shows that a gap in the list is passed over.
        var property = _effect.Add<ParticleProperty>();
        (property.particleSystems, property.initLayer) = ([null, _sparks], 10);
        property.SetLayer(40);
        _effect.Active = true;
        Assert.Equal(40, _sparks.SortingOrder);

        // Added to initLayer 10 this gives 13. currentLayer still reads 40, so the repeated
        // SetLayer(40) is expected to change nothing.
        property.SetLayerAddedInit(3);
        property.SetLayer(40);
        Assert.Equal((13, 40), (_sparks.SortingOrder, property.currentLayer));
    }

    /// <summary>
    /// Scales must replace one another, not multiply: after a 0, every later product would stay 0.
    /// </summary>
    [Theory]
    [InlineData(2, 3)]
    [InlineData(2, 0, 3)]
    [InlineData(0, -1, 3, 3)]
    public void Any_series_of_scales_ends_at_the_last_one(params int[] scales)
    {
        var scaler = _effect.Add<ParticleScaler>();
        (_effect.Active, _sparks.Gravity, _sparks.SizeBySpeed.IsEnabled) = (true, 2, true);
        foreach (int scale in scales)
            scaler.ChangeScale(scale);

        // Gravity was set to 2, and 2 times 3 is 6. SizeBySpeed was enabled and its range grows to
        // 3, while that of ColorBySpeed, not enabled here, stays at 1.
        Assert.Equal((3, 15, 6, new Vector3(3)), (_sparks.StartSize, _sparks.StartSpeed, _sparks.Gravity, _effect.Transform.LocalScale));
        Assert.Equal((3, 1), (_sparks.SizeBySpeed.Range.Y, _sparks.ColorBySpeed.Range.Y));
    }

    [Theory]
    [InlineData(ParticleAdaptive.Type.Addaptive, 1600, 900, 1, 1)]
    [InlineData(ParticleAdaptive.Type.Addaptive, 500, 1000, 0.75, 0.75)]
    [InlineData(ParticleAdaptive.Type.MatchWidth, 1200, 900, 2, 1)]
    public void Effects_shrink_on_narrow_screens_only(ParticleAdaptive.Type type, int width, int height, float scale, float size)
    {
        Screen.SetSize(width, height);
        _effect.Add<ParticleAdaptive>().type = type;
        _effect.Active = true;
        Assert.Equal(scale, _effect.Get<ParticleScaler>()!.particleScale, 0.001);
        Assert.Equal(size, _sparks.StartSize, 0.001);

        // The copy is taken from an effect that is scaled already. Scaling it once more would turn
        // 0.75 into 0.5625.
        SceneObject copy = EngineObject.Copy(_effect);
        Assert.Equal(scale, copy.Get<ParticleScaler>()!.particleScale, 0.001);
        Assert.Equal(size, copy.GetBelow<ParticleSystem>()!.StartSize, 0.001);
    }
}
