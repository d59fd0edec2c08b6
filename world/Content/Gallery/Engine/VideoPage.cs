/*
 * Makes a short film and the page that plays it. AddFilm registers the film from Frames, which
 * draws the pictures, and Bells, which mixes the sound; Page wires a player, its control and the
 * demo to one card. Picture and sound meet only through time: the lantern reaches the end of its
 * swing on each whole second, which is when a bell starts.
 */
using Engine.Video;
using SkiaSharp;
using Velquin.ContentPacker.Sound;

namespace Velquin.Content.Gallery;

/// <summary>A short film that the build makes: a lantern swings, and a bell rings whenever it turns.</summary>
internal static class VideoPage
{
    private const int Width = 640, Height = 360, FrameRate = 30, Seconds = 6;
    private const float CordLength = 220, LightRadius = 150;

    /// <summary>
    /// A pitch's index is the second at which its bell rings, so there should be as many pitches as
    /// Seconds.
    /// </summary>
    private static readonly int[] Pitches = [74, 76, 78, 81, 78, 74];

    [Page(Chapter.Engine, "Video", "The system's ffmpeg decodes it. The bell rings just as the lantern turns and flares.")]
    private static void Page(RectTransform page)
    {
        var card = page.Card("A film of six seconds", 0, 0, columns: 3, rows: 2);
        var screen = card.Inset("Screen").At(4, 20, 769, 440).Child("Picture").Fill(6).Add<RawImage>();
        screen.IsEnabled = false;
        var control = card.Add<VideoPlayerControll>();
        control.video = card.Add<VideoPlayer>().With(player => player.TargetImage = screen);

        var demo = card.Add<VideoDemo>();
        demo.State = card.Note("");
        var knobs = page.Knobs();
        knobs.Push("Play", ButtonKind.Lit).Calls(control, nameof(control.Play));
        knobs.Push("Pause").Calls(control, nameof(control.Pause));
        knobs.Push("Stop").Calls(control, nameof(control.Stop));
    }

    /// <summary>
    /// Frames() only creates the sequence here; a picture is drawn when the sequence is read.
    /// </summary>
    [Assets]
    private static void AddFilm() => Catalog.AddFilm(VideoDemo.Film, new Int2(Width, Height), FrameRate, Frames(), Bells);

    /// <summary>
    /// Folds the pitches into one mix: the bell at index 3, pitch 81, is added at second 3.
    /// </summary>
    private static StereoMix Bells() =>
        Pitches.Index().Aggregate(new StereoMix(Seconds), (mix, bell) => mix.Add(bell.Index, Instruments.Bell(bell.Item)));

    /// <summary>
    /// Yields 180 pictures of 640 by 360 in RGBA, 921,600 bytes each. One bitmap and canvas serve
    /// them all; Bytes gives a fresh array each time, so earlier frames are not overwritten. The
    /// images and canvas live until the reader finishes or disposes the sequence.
    /// </summary>
    private static IEnumerable<byte[]> Frames()
    {
        using SKImage lantern = Image("lantern"), cloud = Image("cloud"), boat = Image("boat");
        using var frame = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(frame);
        var smooth = new SKSamplingOptions(SKFilterMode.Linear);
        for (int number = 0; number < Seconds * FrameRate; number++)
        {
            float time = (float)number / FrameRate;
            // Clears the shift and turn left by the previous frame, which would otherwise add up
            // and carry the sky along.
            canvas.ResetMatrix();
            canvas.Clear(new SKColor(0xFF101C30));
            canvas.DrawImage(cloud, SKRect.Create(30 + time * 8, 40, cloud.Width / 2, cloud.Height / 2), smooth);
            canvas.DrawImage(boat, SKRect.Create(400 - time * 14, Height - boat.Height / 3, boat.Width / 3, boat.Height / 3), smooth);

            // The pivot is 60 above the picture's top edge, so a lantern hanging straight down has
            // its centre at 220 - 60 = 160.
            canvas.Translate(Width / 2, -60);
            // The angle is 22 degrees at 0 seconds, 0 at half a second and -22 at one second, so
            // the swing turns on whole seconds.
            canvas.RotateDegrees(22 * MathF.Cos(time * MathF.PI));
            // Opacity jumps to 60 + 170 = 230 on each whole second and has sunk to about 74 half a
            // second later. The sum stays within a byte.
            SKColor flare = new SKColor(0xFFF5B44A).WithAlpha((byte)(60 + 170 * MathF.Exp(-5 * (time % 1))));
            using var fading = SKShader.CreateRadialGradient(new(0, CordLength), LightRadius, [flare, flare.WithAlpha(0)], 0);
            using var light = new SKPaint { Shader = fading };
            using var cord = new SKPaint { Color = new SKColor(0xFFB0803F), IsAntialias = true };
            canvas.DrawCircle(0, CordLength, LightRadius, light);
            canvas.DrawRect(-1, 0, 2, CordLength, cord);
            canvas.DrawImage(lantern, -lantern.Width / 2, CordLength - lantern.Height / 2, smooth);
            yield return frame.Bytes;
        }

        // ToRasterImage decodes the picture once here, so the draws in the loop need not.
        static SKImage Image(string prop) =>
            SKImage.FromEncodedData(Catalog.PixelsOf(Sprites.Prop(prop), withOverhang: true).EncodePng()).ToRasterImage(true);
    }
}
