/*
 * Builds the gallery page for sound around one SoundSource. Each key passes a path to SoundDemo's
 * Play, the knobs change the source's volume, pitch and loop, and the pause, resume and stop
 * buttons call the source without going through the demo. The demo also receives the outline, its
 * needle and a line for facts.
 */
using Engine.Audio;

namespace Velquin.Content.Gallery;

/// <summary>The game's sounds on one source, with their outlines.</summary>
internal static class SoundPage
{
    /// <summary>
    /// Paths are catalog keys once "audio/" is put before them. Some have an extension and some do
    /// not, so they must be kept exactly as they are.
    /// </summary>
    private static readonly (string Name, string Path)[] Sounds =
    [
        ("Reward", "_default/UI_reward.ogg"), ("Tip", "_default/UI_tip.ogg"), ("Click", "_default/uiclick"),
        ("Panel opens", "_default/AudioNames.PanelShow"), ("Panel closes", "_default/AudioNames.PanelHide"),
        ("Clouds close", "_default/UI_load_clouds_01.ogg"), ("Clouds part", "_default/UI_load_clouds_02.ogg"),
        ("Login music", "BG_Games_Loop01.mp3"), ("Lobby music", "BG_Home_Loop01.ogg"),
    ];

    [Page(Chapter.Engine, "Sound", "Every sound is synthesised when the content is packed. Play one, and bend it while it plays.")]
    private static void Page(RectTransform page)
    {
        var source = page.Add<SoundSource>();
        source.Clip = Catalog.Get<SoundClip>($"audio/{Sounds[0].Path}");
        // Without this the first clip could sound as soon as the page opens.
        source.PlayWhenEnabled = false;
        var demo = page.Add<SoundDemo>();
        var outline = page.Card("Outline", 0, 0, columns: 3);
        demo.Facts = outline.Note("");
        demo.Outline = outline.Inset("Well").Fill(4, 0, 4, 28).Child("Room").Fill(12).Plot([]);
        // The needle is 2 wide and starts at -1, so its middle lies on the outline's left edge.
        // Its height is read from the plot, which must therefore have its size by now.
        demo.Needle = demo.Outline.Stripe("Needle", Palette.Coral).At(-1, 0, 2, demo.Outline.Area().Rect.Height).Area();

        var keys = page.Card("Sounds", 0, 1, columns: 3).InGrid(240, 50, spacing: 20);
        // Clearing clickAudioName takes away the button's own click, which would otherwise sound
        // over the chosen clip.
        foreach (var (name, path) in Sounds)
            keys.Button(name, name, width: 240).Calls(demo, nameof(demo.Play), $"audio/{path}").Get<UIClickSound>()!.clickAudioName = null;

        var knobs = page.Knobs();
        knobs.Dial("Volume", 0, 1, 1).Drives(sound => sound.Volume, source);
        knobs.Dial("Pitch", 0.5f, 2, 1).Drives(sound => sound.Pitch, source);
        knobs.Flag("Loop").Drives(sound => sound.Loop, source);
        knobs.Push("Pause").Calls(source, nameof(source.Pause));
        knobs.Push("Resume").Calls(source, nameof(source.Resume));
        knobs.Push("Stop", ButtonKind.Red).Calls(source, nameof(source.Stop));
    }
}
