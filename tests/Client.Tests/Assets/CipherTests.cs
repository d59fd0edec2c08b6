/*
 * Checks the cipher of bundles and texts: packing and unpacking, the mixing of keys, the test for
 * an enciphered bundle and the unpacking to disk. The cipher functions are called directly, while
 * ProcessAbToPath is a routine that must be stepped to its end before its result is read. Header
 * builds the plain input, of which only the signature, the version and the length matter.
 */
using System.Text;
using Engine.Assets;

namespace Client.Tests;

public sealed class CipherTests : ClientTest
{
    private static readonly byte[] PlainBundle = Header(version: 6, length: 5000);

    [Fact]
    public void A_file_comes_back_only_with_its_own_key_and_undamaged()
    {
        byte[] key = QenCLoaderHelper.GetCLoaderOrder("lc.json"), packed = QenCLoader.MoveQenFiles(PlainBundle, key)!;
        // The complement always differs from the byte it replaces, so this copy is damaged in its
        // last byte alone.
        byte[] flipped = [.. packed[..^1], (byte)~packed[^1]];

        Assert.Equal(packed, QenCLoader.MoveQenFiles(PlainBundle, key));
        Assert.Null(QenCLoader.LineUpIxTexture(packed, QenCLoaderHelper.GetCLoaderOrder("lc.jsom")));
        Assert.All([flipped, packed[..^1], packed[..9], PlainBundle], bad => Assert.Null(QenCLoader.LineUpIxTexture(bad, key)));
        // This variant deciphers within the given array and returns that same array, of which only
        // the first length bytes are content. It has to come last, because the checks above need
        // packed intact.
        Assert.Same(packed, QenCLoader.LineUpIxTextureInSc(packed, key, out int length));
        Assert.Equal(PlainBundle, packed[..length]);
    }

    /// <summary>
    /// The second pair differs only after sixteen characters, so a key cut to that length would let
    /// the wrong one through.
    /// </summary>
    [Theory]
    [InlineData("k", "l")]
    [InlineData("0123456789abcdef-one", "0123456789abcdef-two")]
    public void Every_character_of_a_text_key_counts(string key, string other)
    {
        byte[]? packed = QenCLoader.MoveQenFilesS([1, 2, 3], key);

        Assert.Equal([1, 2, 3], QenCLoader.LineUpIxTextureS(packed, key));
        Assert.Null(QenCLoader.LineUpIxTextureS(packed, other));
    }

    /// <summary>
    /// Text longer than sixteen bytes wraps round and is XORed on: the seventeenth character, b,
    /// meets the first a, and 61 ^ 62 gives 03. A short salt is repeated to fill the key, whereas a
    /// short name is not.
    /// </summary>
    [Theory]
    [InlineData("a", null, "61000000000000000000000000000000")]
    [InlineData("aaaaaaaaaaaaaaaab", null, "03616161616161616161616161616161")]
    [InlineData("", "ab", "61626162616261626162616261626162")]
    [InlineData("", "aaaaaaaaaaaaaaaabbbb", "03030303616161616161616161616161")]
    public void Name_and_salt_are_mixed_into_the_base_key(string name, string? salt, string difference)
    {
        (GameSettings.Instance.EncSaltByApp, GameSettings.Instance.EncSaltString) = (salt != null, salt ?? "unused");
        byte[] basis = Convert.FromHexString(KeySettings.Current.AssetKey);

        Assert.Equal(difference, Convert.ToHexString([.. QenCLoaderHelper.GetCLoaderOrder(name).Zip(basis, (a, b) => (byte)(a ^ b))]));
    }

    [Theory]
    [InlineData(5, 32, false)]
    [InlineData(5, 33, true)]
    [InlineData(6, 33, false)]
    [InlineData(7, 33, false)]
    public void A_bundle_is_plain_by_its_header(byte version, int length, bool enciphered) =>
        Assert.Equal(enciphered, AssetBundleHelper.IsAbMoved(Header(version, length)));

    /// <summary>
    /// Both kinds of slash end a segment, and the folder does not enter the key.
    /// </summary>
    [Theory]
    [InlineData("ui/heads", "heads", true)]
    [InlineData("ui\\heads", "heads", true)]
    [InlineData("ui/heads", "tails", false)]
    public void An_enciphered_bundle_is_unpacked_under_the_key_of_its_last_segment(string name, string packedAs, bool succeeds)
    {
        string file = Path.Combine(TempFolder, "packed");
        File.WriteAllBytes(file, QenCLoader.MoveQenFiles(PlainBundle, QenCLoaderHelper.GetCLoaderOrder(packedAs))!);
        var unpacked = new StringBuilder("untouched");

        var routine = RoutineProxy.Start(AssetBundleHelper.ProcessAbToPath(name, file, unpacked))!;
        StepUntil(() => routine.IsDone);

        if (!succeeds)
        {
            ExpectError("another key");
            Assert.Equal("untouched", unpacked.ToString());
            return;
        }

        Assert.Equal(PlainBundle, File.ReadAllBytes(unpacked.ToString()));
        AssetBundleHelper.InitTempFolder();
        Assert.False(File.Exists(unpacked.ToString()));
    }

    /// <summary>
    /// The 12 stands for seven signature bytes, four zeros and the version, so length is the size
    /// of the whole array and must be at least 12.
    /// </summary>
    private static byte[] Header(byte version, int length) =>
        [.. Encoding.ASCII.GetBytes(Bundle.Signature), 0, 0, 0, 0, version, .. new byte[length - 12]];
}
