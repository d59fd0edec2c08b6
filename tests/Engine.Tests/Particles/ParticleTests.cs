/*
 * Checks particle systems and trails in two ways: by counting live particles over simulated time,
 * and by reading pixels of a small window in which they are drawn. The drawing tests build their
 * system with Square, which gives a still, red square that appears only on Emit or a burst, so
 * each test changes just the setting it is about.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Particles;
using Engine.Scene;
using Engine.UI;

namespace Engine.Tests;

public sealed class ParticleTests : DrawingTest
{
    private static readonly Color32 Red = Color.Red, Black = Color.Black;

    [Fact]
    public void Particles_outlive_their_emission_by_their_lifetime()
    {
        ParticleSystem once = Make<ParticleSystem>(), looping = Make<ParticleSystem>(once.Transform);
        once.Loops = false;
        once.Duration = 1;
        once.StartLifetime = 0.5f;
        looping.StartLifetime = 2;
        // One second of emission and 0.5 of lifetime make 15 steps of 0.1; the child that still
        // loops does not keep its parent alive.
        Assert.Equal(15, StepUntil(() => !once.IsAlive, seconds: 0.1));

        Pass(20);
        // Stopping the parent stops the child as well, whose youngest particles then need their
        // full 2 seconds, or 20 steps.
        once.Stop();
        Assert.Equal(20, StepUntil(() => !looping.IsAlive, seconds: 0.1));
    }

    [Fact]
    public void A_burst_is_fired_again_once_it_was_stopped_or_its_last_particle_has_died()
    {
        var system = Make<ParticleSystem>();
        system.Loops = false;
        system.Duration = 0.1f;
        system.StartLifetime = 1;
        system.Rate = 0;
        system.Bursts = [new() { Count = 7 }];
        Pass(0.5);

        // Emission ended after 0.1 seconds, but the first seven particles still live, so Play does
        // not fire the burst again.
        Assert.Equal(7, AfterPlaying());
        system.Stop();
        // The first seven are only about 0.9 seconds old here, below their lifetime of 1, and are
        // counted along with the seven new ones.
        Assert.Equal(14, AfterPlaying());
        Pass(2);
        // By now all have died. The single particle emitted by hand does not hold back the burst,
        // which gives 1 + 7.
        system.Emit(1);
        Assert.Equal(8, AfterPlaying());

        int AfterPlaying()
        {
            system.Play();
            Pass(0.2);
            return system.Count;
        }
    }

    [Theory]
    [InlineData(0.01)]
    [InlineData(0.25)]
    [InlineData(2.5)]
    public void Rate_and_bursts_spawn_the_same_number_at_any_frame_rate(double step)
    {
        var system = Make<ParticleSystem>();
        system.Duration = 1;
        system.Bursts = [new() { Time = 0, Count = 7 }, new() { Time = 0.75f, Count = 3 }];
        Pass(2.5, step);

        // The default rate gives 25 in 2.5 seconds. The burst at 0 fires in three rounds (0, 1,
        // 2), the one at 0.75 in two (0.75, 1.75), 52 in all, even when one frame spans the whole
        // time.
        Assert.Equal(25 + 3 * 7 + 2 * 3, system.Count);
    }

    [Fact]
    public void In_a_canvas_they_fly_in_its_units_and_obey_its_order_masks_and_alpha()
    {
        Transform canvas = OpenWindow();
        var clip = Put<ClipMask>(canvas, 0, 0, 32, 64);
        // A size of 2 at scale 4 covers 8 pixels, from 28 to 36 across, so the clip's edge at 32
        // cuts the square in half.
        ParticleSystem system = Square(Put<UiParticles>(clip.Transform, 32, 8, 0, 0), scale: 4);
        system.StartSpeed = 6;
        system.Emit(1);
        Assert.Equal(Red, Pixel(30, 8));
        Assert.Equal(Black, Pixel(34, 8));

        Pass(1);
        // At speed 6 and scale 4 the square has moved 24 pixels, from 8 to 32. Freezing it here
        // keeps it in place for the checks of alpha and order.
        system.SimulationSpeed = 0;
        Assert.Equal([Black, Red], [Pixel(30, 8), Pixel(30, 32)]);
        clip.Owner.Add<CanvasGroup>().Alpha = 0.5f;
        Assert.InRange(Pixel(30, 32).R, 126, 129);
        Box(canvas, Color.Blue);
        Assert.Equal((Color32)Color.Blue, Pixel(30, 32));
    }

    [Fact]
    public void A_particle_goes_through_the_pictures_of_its_sheet_and_leaves_nothing_behind()
    {
        ParticleSystem system = Square(Put<UiParticles>(OpenWindow(), 32, 32, 0, 0), scale: 4);
        system.StartColor = Color.White;
        system.StartLifetime = 1;
        system.Sprite = new Sprite(Painted(16, 8, (x, _) => x < 8 ? Color.Red : Color.Green));
        system.Sheet.Columns = 2;
        system.Emit(1);
        Assert.Equal(Red, Pixel());
        // Two pictures share a life of one second, so the second one shows from 0.5 on; after 1.2
        // seconds the particle is gone.
        Pass(0.6);
        Assert.Equal((Color32)Color.Green, Pixel());
        Pass(0.6);
        Assert.Equal(Black, Pixel());
    }

    [Theory]
    [InlineData(float.PositiveInfinity, true)]
    [InlineData(float.NaN, false)]
    public void An_endless_life_lasts_and_a_senseless_one_does_not_begin(float lifetime, bool lasts)
    {
        ParticleSystem system = Square(Put<UiParticles>(OpenWindow(), 32, 32, 0, 0), scale: 4);
        system.StartLifetime = lifetime;
        system.Emit(1);
        Pass(5);
        Assert.Equal(lasts ? Red : Black, Pixel());
    }

    [Fact]
    public void A_changing_number_of_particles_allocates_nothing()
    {
        ParticleSystem system = Square(Put<UiParticles>(OpenWindow(), 32, 32, 0, 0), scale: 1);
        system.Duration = 0.5f;
        system.StartLifetime = 0.4f;
        system.Variation = 0.5f;
        system.Bursts = [new() { Count = 300 }];
        // Several rounds of bursts go by first, so that buffers can reach their full size before
        // the measurement.
        Pass(2);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_trail_lies_along_the_way_and_shrinks_to_nothing_behind_a_resting_object()
    {
        var trail = Make<TrailDrawer>();
        for (int frame = 0; frame < 60; frame++)
        {
            trail.Transform.Position += Vector3.UnitX * 0.1f;
            Step();
        }
        // The object has gone 6 units, but the trail covers only about 3, as its older part has
        // already expired.
        Assert.InRange(trail.Bounds.Size.X, 2.8f, 3.1f);
        Pass(0.6);
        Assert.Equal(Vector3.Zero, trail.Bounds.Size);
    }

    private static ParticleSystem Square(UiParticles place, float scale)
    {
        place.Scale = scale;
        var system = place.Owner.Add<ParticleSystem>();
        // A box without size lets all particles begin at the same point, which makes the pixels
        // predictable.
        system.Shape = new EmitterShape { Kind = EmitterShapeKind.Box, BoxSize = Vector3.Zero };
        system.Rate = 0;
        system.StartSpeed = 0;
        system.StartSize = 2;
        system.StartColor = Color.Red;
        return system;
    }
}
