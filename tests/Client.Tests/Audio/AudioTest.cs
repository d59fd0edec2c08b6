/*
 * Prepares a package of silent clips for the audio tests and offers shortcuts to play and observe
 * them. The constructor writes one enciphered bundle per clip and a manifest that names them all,
 * loads the manifest to its end and only then starts the preload, which it does not await. A
 * derived test therefore begins while the preload may still be running. Sounding and Heard are
 * computed afresh on each use, so they show the state of the current frame.
 */
using Engine.Assets;
using Engine.Audio;
using Engine.Scene;

namespace Client.Tests;

/// <summary>Base of tests that play sounds. The package has "click" in the default bundle, and a bundle for each other clip.</summary>
public abstract class AudioTest : ClientTest
{
    protected const int Rate = 8000;
    /// <summary>
    /// One clip more than the cache keeps, so that playing them all overflows it by exactly one.
    /// </summary>
    protected const int Voices = AudioPlayer.MaxCacheAudioNum + 1;

    protected AudioTest()
    {
        List<BundleWriter> bundles = [Sound("_default", "click", 0.2), Sound("backgroundMusic.mp3", 9), Sound("BG_Games_Loop01.mp3", 3)];
        bundles.AddRange(Sound("home", 5), Sound("war", 6), Sound("fanfare", 2), Sound("sting", 0.5));
        bundles.AddRange(Enumerable.Range(0, Voices).Select(number => Sound($"voice{number}", 0.1)));
        var root = new BundleWriter(Utils.GetPlatformFolder());
        var manifest = new BundleManifest(bundles.Select(bundle => KeyValuePair.Create(bundle.Name, bundle.Dependencies)));
        root.Add(BundleManifest.AssetName, manifest);
        // The manifest's own bundle is shipped with the others but isn't listed in the manifest,
        // which was built before it was appended.
        foreach (BundleWriter bundle in bundles.Append(root))
            BundleTest.ShipBundle(bundle.Name, BundleTest.Enciphered(bundle.Name, bundle.ToBytes()));

        Make<GameAssets>();
        BundleTest.Finish(AssetBundleManager.loader.LoadManifest());
        Player.Preload();
    }

    protected static AudioPlayer Player => AudioPlayer.Instance;

    protected static SoundSource[] Sounding => [.. Player.GetAll<SoundSource>().Where(source => source.IsPlaying)];

    protected static string[] Heard => [.. Sounding.Select(source => source.Clip!.Name)];

    /// <summary>A mono file that holds one value throughout.</summary>
    protected static byte[] Wav(double seconds, short value = 0)
    {
        // Whole samples are counted first and then doubled, so the size is always even: 0.2
        // seconds give 1600 samples and 3200 bytes.
        int size = (int)(seconds * Rate) * sizeof(short);
        // The 36 counts the header bytes after the first size field. The format is uncompressed,
        // with one channel and 16 bits, hence 2 bytes per sample and 2 * Rate bytes per second.
        return
        [
            .. "RIFF"u8, .. BitConverter.GetBytes(36 + size), .. "WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 1, 0, .. BitConverter.GetBytes(Rate),
            .. BitConverter.GetBytes(2 * Rate), 2, 0, 16, 0, .. "data"u8, .. BitConverter.GetBytes(size),
            .. Enumerable.Repeat(value, size / sizeof(short)).SelectMany(BitConverter.GetBytes),
        ];
    }

    /// <summary>Plays and steps until it sounds.</summary>
    protected static int Start(AudioParms parms, Action<bool>? finished = null)
    {
        // The count is taken before the play and must rise above that, so no other sound may end
        // while this one loads.
        int before = Sounding.Length, id = Player.Play(parms, finished);
        StepUntil(() => Sounding.Length > before);
        return id;
    }

    protected static AudioParms Music(string name) => new AudioParms(name).Type(AudioType.Music).Loop();

    private static BundleWriter Sound(string name, double seconds) => Sound(name, name, seconds);

    /// <summary>
    /// Bundle names are in lower case, while the clip inside keeps its spelling. Only "click" lies
    /// in a bundle of another name.
    /// </summary>
    private static BundleWriter Sound(string bundle, string name, double seconds)
    {
        var writer = new BundleWriter("audio/" + bundle.ToLowerInvariant());
        writer.AddFile(name, "sound", Wav(seconds));
        return writer;
    }
}
