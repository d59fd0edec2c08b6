/*
 * Sets up one particle fountain in two libraries and hands back, for each, an action that draws a
 * frame. Ours configures a particle system in a scene and leaves the work to the engine, while
 * MonoGames keeps its particles in an array that its closure moves, thins out and draws. Both take
 * their figures from the same constants, which have to stay shared for the comparison to hold.
 */
using Engine;
using Engine.Particles;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using Xna = Microsoft.Xna.Framework;

namespace Velquin.Benchmarks;

/// <summary>The same fountain twice. Lives differ in length, so the number of particles changes in every frame.</summary>
internal static class ParticleScenes
{
    /// <summary>
    /// A life lasts between 1 and 2 seconds, 1.5 on average, so about 6700 * 1.5 = 10,050 particles
    /// are alive once the fountain has filled up.
    /// </summary>
    private const float Step = 1f / 60, Rate = 6700, Lifetime = 2, Variation = 0.5f, Speed = 200, Gravity = 100, Size = 4;

    public static Action Ours()
    {
        Window.Open("Benchmark", QuadScene.Width, QuadScene.Height, offscreen: true);
        var system = new SceneObject("Fountain").Add<UiParticles>().Owner.Add<ParticleSystem>();
        system.Transform.SetParent(new SceneObject("Canvas").Add<Canvas>().Transform, keepWorld: false);
        system.Rate = Rate;
        system.StartLifetime = Lifetime;
        system.StartSpeed = Speed;
        system.StartSize = Size;
        system.Variation = Variation;
        system.Gravity = Gravity;
        // Fades from 1 at birth to 0 at death, like the alpha in MonoGames.
        system.ColorOverLifetime = new Gradient([], [new(0, 1), new(1, 0)]);
        return OurDrawing.Frame;
    }

    /// <summary>
    /// A plain loop over an array, and the fastest call that draws a sprite: without the turn that ours gives each particle.
    /// </summary>
    public static Action MonoGames()
    {
        (Xna.Graphics.GraphicsDevice device, Xna.Graphics.SpriteBatch batch) = MonoGameDrawing.Open();
        var texture = new Xna.Graphics.Texture2D(device, 1, 1);
        // Room enough: no life exceeds 2 seconds, so about 13,400 particles is the most that can
        // be alive. The first count entries are the living ones.
        var particles = new (Xna.Vector2 Position, Xna.Vector2 Velocity, float Left, float Lifetime, int Size)[20_000];
        var random = new Random(7);
        int count = 0;
        float earned = 0;
        return () =>
        {
            // A frame earns 111.67 particles, and the fraction is carried over: 111 are born in
            // the first frame, leaving 0.67, and 112 in the second.
            for (earned += Rate * Step; earned >= 1; earned--)
            {
                (float sin, float cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
                float lifetime = Lifetime * Varied();
                particles[count++] = (default, new Xna.Vector2(sin, cos) * Speed * Varied(), lifetime, lifetime, (int)(Size * Varied()));
            }

            device.Clear(Xna.Color.Black);
            MonoGameDrawing.Begin(batch);
            // Runs backwards because a dead particle is replaced by the last living one. That one
            // has already been moved and drawn in this frame, so it is neither skipped nor handled
            // twice.
            for (int i = count - 1; i >= 0; i--)
            {
                ref var particle = ref particles[i];
                particle.Left -= Step;
                if (particle.Left <= 0)
                {
                    particle = particles[--count];
                    continue;
                }
                particle.Velocity.Y += Gravity * Step;
                particle.Position += particle.Velocity * Step;
                var place = new Xna.Rectangle((int)particle.Position.X, (int)particle.Position.Y, particle.Size, particle.Size);
                // The alpha sits in the top byte above white: with half its life left, a particle
                // gets 127.
                batch.Draw(texture, place, new Xna.Color((uint)(particle.Left / particle.Lifetime * 255) << 24 | 0xFFFFFF));
            }
            batch.End();
            Uploads.CopyPlainQuads(count);
        };

        // Gives a factor from just above 0.5 up to 1, because NextSingle stays below 1.
        float Varied() => 1 - Variation * random.NextSingle();
    }
}
