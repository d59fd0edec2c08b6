/*
 * Steps effects through simulated time and checks the moment at which they end: particle systems
 * by counting frames of 0.1 seconds, a video player by the events it raises.
 */
using Engine.Particles;
using Engine.Video;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class EffectTimingTests : EngineTest
{
    [Fact]
    public void Particles_outlive_their_emission_by_their_lifetime()
    {
        ParticleSystem once = Make<ParticleSystem>(), looping = Make<ParticleSystem>(once.Transform);
        (once.Loops, once.Duration, once.StartLifetime, looping.StartLifetime) = (false, 1, 0.5f, 2);
        // Ten steps of emission and five of lifetime, although the looping child still runs.
        Assert.Equal(15, StepUntil(() => !once.IsAlive, seconds: 0.1));

        Pass(20);
        once.Stop();
        Assert.Equal(20, StepUntil(() => !looping.IsAlive, seconds: 0.1));
    }

    [Fact]
    public void A_video_starts_and_ends_after_the_call_so_that_nobody_waits_for_ever()
    {
        List<string> heard = [];
        VideoPlayer player = Make<VideoPlayer>();
        // Nothing may be raised inside Play, since the listeners join after it.
        player.Play();
        player.Started.Add(_ => heard.Add("started"));
        player.Ended.Add(_ => heard.Add("ended"));
        Step(5);

        Assert.Equal(["started", "ended"], heard);
    }
}
