/*
 * Plays a list of sound names through the client's own player, after loading the manifest of the
 * package, and waits for each until a source is really running.
 */
using Engine.Audio;
using Engine.Platform;
using Engine.Scene;
using glib;
using Velquin.Testing;

namespace World.Tests;

/// <summary>The sounds that the client asks for by name, played by its own player from the packed world.</summary>
public sealed class ShippedSoundTests : EngineTest
{
    [Fact]
    public void Every_sound_that_the_client_names_plays()
    {
        // The spellings differ on purpose of coverage: with and without an extension, and once
        // with a leading space, which must not be trimmed here.
        string[] names =
        [
            "uiclick", "UI_click_button.ogg", "AudioNames.PanelShow", " AudioNames.PanelShow", "AudioNames.PanelHide",
            "UI_load_clouds_01.ogg", "UI_load_clouds_02.ogg", "BG_Games_Loop01.mp3", "BG_Home_Loop01.ogg",
        ];
        App.PackagePath = Path.Combine(App.DataPath, "Package");
        G.Initialize();
        AudioPlayer player = AudioPlayer.Instance;
        player.Preload();
        var manifest = player.RunRoutine(AssetBundleManager.loader.LoadManifest())!;
        StepUntil(() => manifest.IsDone);

        Assert.All(names, name =>
        {
            // Otherwise a source still running from the previous name could satisfy the wait.
            player.StopAll();
            player.PlayByName(name);
            StepUntil(() => player.GetAll<SoundSource>().Any(source => source is { IsPlaying: true, Time: > 0 }));
        });
    }
}
