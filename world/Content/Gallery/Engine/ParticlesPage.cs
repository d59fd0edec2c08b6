/*
 * Builds the gallery page for particles: a fountain, bursts, embers, petals inside a stencil mask,
 * and a lamp that draws a trail. Page sets up each emitter in turn and keeps the references,
 * because the knobs at the end reach across several of them. Stop and Play act on the fountain
 * alone.
 */
using Engine.Graphics;
using Engine.Particles;

namespace Velquin.Content.Gallery;

/// <summary>An emitter of each shape, one under a mask, and a trail.</summary>
internal static class ParticlesPage
{
    [Page(Chapter.Engine, "Particles",
        "Emitters of four shapes. In a canvas they keep their place in the order, and obey masks and fading.")]
    private static void Page(RectTransform page)
    {
        var basin = page.Card("Cone", 0, 0, rows: 2).Add<ClipMask>();
        var fountain = basin.Emitter("Coins", Sprites.Icon("coin"), size: 30, speed: 640, seconds: 2.6f);
        fountain.On(Anchor.LowerCenter, 0, -30);
        fountain.Shape = new EmitterShape { Kind = EmitterShapeKind.Cone, Radius = 6, Angle = 7 };
        fountain.Gravity = 420;
        fountain.Variation = 0.35f;
        // The curve has its own axis from 0 to 1, while Range gives speeds from 0 to 600. Its
        // value rises from 40 to 400 and is 220 halfway.
        fountain.RotationBySpeed = new CurveBySpeed { IsEnabled = true, Range = new Vector2(0, 600), Curve = Curve.Linear(0, 40, 1, 400) };

        var fireworks = page.Card("Point, in bursts", 1, 0).Emitter("Sparks", Sprites.Widget("diamond"), 14, 130, 1.1f).Bursting(70);
        fireworks.Colored(Palette.Glow, Palette.Gold, Palette.Cinnabar);
        fireworks.Gravity = 60;
        fireworks.Loops = true;
        // A cycle of 0.9 seconds is shorter than the 1.1 seconds given to the sparks, so a new
        // burst starts while the last one is still fading.
        fireworks.Duration = 0.9f;

        var embers = page.Card("Circle, added", 2, 0).Emitter("Embers", Sprites.Widget("glow"), size: 70, speed: 14, seconds: 1.6f);
        embers.On(Anchor.MiddleCenter, 0, 60).Colored(Palette.Gold, Palette.Cinnabar, Palette.Wine);
        embers.Shape = new EmitterShape { Kind = EmitterShapeKind.Circle, Radius = 26 };
        embers.SharedMaterial = Patterns.NewMaterial("Additive", "UI/Additive");
        embers.ForceOverLifetime = new Vector3(0, 120, 0);
        // Embers shrink as they age, from full size to 0.3 of it, passing 0.65 halfway.
        embers.SizeOverLifetime = Curve.Linear(0, 1, 1, 0.3f);
        embers.Rate = 50;

        var moon = page.Card("Box, in a mask", 1, 1).Picture("Moon", PageKit.Shape("moon")).Tinted(Palette.Line).Add<StencilMask>();
        // The speed is negative, so the petals travel against the direction in which the box
        // emits.
        var petals = moon.Emitter("Petals", PageKit.Shape("blossom"), size: 18, speed: -60, seconds: 5);
        petals.On(Anchor.UpperCenter).Colored(Palette.Glow, Palette.Coral);
        petals.Shape = new EmitterShape { Kind = EmitterShapeKind.Box, BoxSize = new Vector3(240, 0, 0) };
        petals.Rate = 16;

        // The lamp has no motion of its own. It sits off the arm's centre, and the spinning arm
        // carries it round, which gives the trail a path to draw.
        var lamp = page.Card("A trail", 2, 1).EmptyChild("Arm").Spinning(1.6f).EmptyChild("Lamp").Around(80, 0);
        lamp.Glow("Light", Palette.Lamp).Sized(60, 60);
        var trail = lamp.Add<TrailDrawer>().OverCards();
        trail.StartWidth = 0.16f;
        trail.Color = Palette.Gold;

        var knobs = page.Knobs();
        knobs.Dial("Coins a second", 0, 400, 30).Drives(system => system.Rate, fountain);
        knobs.Dial("Speed", 0, 3, 1).Drives(system => system.SimulationSpeed, fountain, fireworks, embers, petals);
        // Scale belongs to the UiParticles component beside the emitter, hence the lookups.
        knobs.Dial("Scale", 0.2f, 2, 1).Drives(place => place.Scale, fireworks.Get<UiParticles>()!, embers.Get<UiParticles>()!);
        // The canvas group is added to the masked moon itself, so one alpha covers the shape and
        // the petals below it.
        knobs.Dial("Fade the moon", 0, 1, 1).Drives(group => group.Alpha, moon.Add<CanvasGroup>());
        knobs.Dial("Seconds of trail", 0, 1.5f, 0.9f).Drives(drawer => drawer.Seconds, trail);
        knobs.Push("Stop the coins").Calls(fountain, nameof(fountain.Stop));
        knobs.Push("Play", ButtonKind.Lit).Calls(fountain, nameof(fountain.Play));
    }
}
