/*
 * Checks the two kinds of localisation bundle, zip archives and asset bundles, from raw bytes to
 * the objects handed out. Unpack takes a bundle through its required order, first unpacking and
 * then reading the package description, after which keys can be queried. One group of tests feeds
 * archives that are damaged, oversized or badly named and expects a logged failure that leaves
 * nothing on disk. The other follows the records that count the objects handed out until
 * Manager.ReturnBackRes gives them back.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;
using Engine.Assets;
using Engine.Graphics;

namespace Client.Tests;

public sealed class BundleKindTests : LocalisationTest
{
    [Theory]
    [InlineData("named", 1)]
    [InlineData("a", 2)]
    [InlineData("pic.PNG", 4)]
    [InlineData(@"img\b", 5)]
    [InlineData("other", null)]
    public void A_key_finds_its_file_in_a_zip(string key, int? width)
    {
        // Each picture has its own width, which tells the files apart. Of two entries with one
        // name the first counts, and a.png is preferred to a.jpg although it comes later. The XML
        // description is used and not the properties file, so the key other is not found.
        var zip = Unpack<I18NResourceBundleZip>(Zip(
            ("_package.properties", Utf8("1 = name:other;type:sprite;path:a.png")),
            ("_package.xml", Utf8("""<m><e name="named" type="sprite" path="x.bin"/><e name="named" type="sprite" path="a.png"/></m>""")),
            ("x.bin", Png(1)), ("a.jpg", Png(3)), ("a.png", Png(2)), ("pic.PNG", Png(4)), ("empty/", []), (@"img\b.png", Png(5))));

        Assert.Equal(width != null, zip.TQuery(out Sprite? sprite, key));
        Assert.Equal(width, sprite?.Texture.Width);
    }

    /// <summary>
    /// Covers parent steps with either kind of slash and an absolute path, for which {0} is
    /// replaced by the temporary folder.
    /// </summary>
    [Theory]
    [InlineData("../../../out.txt")]
    [InlineData(@"a\..\..\..\..\out.txt")]
    [InlineData("{0}/out.txt")]
    public void An_entry_that_climbs_out_fails_the_zip_and_is_not_written(string name)
    {
        Unpack<I18NResourceBundleZip>(Zip((string.Format(name, TempFolder), Utf8("x"))), succeeds: false);

        ExpectError("ZipExtractException:");
        Assert.Empty(Directory.GetFiles(TempFolder, "out.txt", SearchOption.AllDirectories));
    }

    /// <summary>
    /// 33 names for the same 8 MiB come to 264 MiB. The second case claims a length of 0, so the
    /// limit has to hold for the bytes really unpacked and not for the length the archive states.
    /// </summary>
    [Theory]
    [InlineData(CompressionLevel.Fastest, 8 << 20)]
    [InlineData(CompressionLevel.NoCompression, 0)]
    public void A_small_zip_does_not_fill_the_disk(CompressionLevel level, int claimedLength)
    {
        // Sizes fixed by the zip format: 22 bytes for the end record without a comment, and 46
        // bytes for a directory record plus its name, here one character.
        const int Entries = 33, DirectoryEnd = 22, DirectoryRecord = 46 + 1;
        var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        using (Stream entry = archive.CreateEntry("0", level).Open())
            entry.Write(new byte[8 << 20]);

        // The same content under many names.
        byte[] one = bytes.ToArray(), record = one[^(DirectoryEnd + DirectoryRecord)..^DirectoryEnd], end = one[^DirectoryEnd..];
        // Offset 24 of a directory record holds the uncompressed length.
        BinaryPrimitives.WriteInt32LittleEndian(record.AsSpan(24), claimedLength);
        // Offsets 8 and 10 hold the number of entries on this disk and in total; 33 fits into the
        // low byte of each. Offset 12, set next, is the size of the directory.
        end[8] = end[10] = Entries;
        BinaryPrimitives.WriteInt32LittleEndian(end.AsSpan(12), Entries * DirectoryRecord);
        // Each copy differs in its last byte, the name, and keeps the offset of the one stored
        // entry, so the data is there just once.
        var names = Enumerable.Range('0', Entries).SelectMany(name => (byte[])[.. record[..^1], (byte)name]);

        Unpack<I18NResourceBundleZip>([.. one[..^(DirectoryEnd + DirectoryRecord)], .. names, .. end], succeeds: false);

        ExpectError("holds too much");
        Assert.False(Directory.Exists(I18NDirectory.ZipTempFolder));
    }

    /// <summary>
    /// Folders that are implied by a path count as names too: 26 entries of 400 nested folders make
    /// over 10,000. The last case repeats one path 26 times, creates some 400 folders and is
    /// accepted, so it is distinct names that count.
    /// </summary>
    [Theory]
    [InlineData("{0}/", 1, 10_001, false)]
    [InlineData("{0}/f/", 400, 26, false)]
    [InlineData(@"{0}\f\", 400, 26, false)]
    [InlineData("{0}/f/", 30_000, 1, false)]
    [InlineData("same/f/", 400, 26, true)]
    public void A_small_zip_does_not_use_up_the_disks_names(string path, int depth, int entries, bool succeeds)
    {
        // Repeats the last two characters of the path: {0}/f/ with depth 3 gives {0}/f/f/f/. The
        // number is filled in later, for each entry.
        string name = path[..^2] + string.Concat(Enumerable.Repeat(path[^2..], depth));

        Unpack<I18NResourceBundleZip>(Zip([.. Enumerable.Range(0, entries).Select(i => (string.Format(name, i), Utf8("")))]), succeeds);

        Assert.Equal(succeeds, Directory.Exists(I18NDirectory.ZipTempFolder));
        if (!succeeds)
            ExpectError("too many names");
    }

    [Fact]
    public void No_damage_to_a_zip_raises_or_passes_for_its_content()
    {
        byte[] whole = Zip(("a.txt", Utf8("the right words")));
        // Tries each position twice, once with all bits of the byte inverted and once with the
        // archive cut off before it; at 0 the cut leaves nothing.
        for (int i = 0; i < whole.Length; i++)
        {
            byte[] flipped = [.. whole];
            flipped[i] ^= 0xFF;
            foreach (byte[] damaged in new[] { flipped, whole[..i] })
            {
                var zip = new I18NResourceBundleZip();
                Assert.False(zip.UnpackResourceBundle(damaged, null).MoveNext());
                // Some bytes do not affect the content, so finding the text is allowed, provided
                // it is the right one.
                Assert.True(!zip.TQuery(out string? text, "a") || text == "the right words", $"byte {i}: {text}");
            }
        }
        TakeErrors("ZipExtractException:");
    }

    [Fact]
    public void Files_that_are_missing_or_no_pictures_are_logged_and_not_found()
    {
        var zip = Unpack<I18NResourceBundleZip>(Zip(
            ("_package.json", Utf8("""[{ "name": "lost", "type": "sprite", "path": "lost.png" }]""")), ("bad.png", [1]), ("bad.ttf", [1])));

        Assert.All(["lost", "bad.png", "bad.ttf"], key => Assert.False(zip.TQuery(out object? _, key)));

        ExpectError("res does not exist:lost");
        Assert.Equal(2, TakeErrors("can not decode"));
    }

    /// <summary>
    /// Two queries give two sprites over one record. The record stays while one of them is out, and
    /// after the last return the next lookup makes a new one.
    /// </summary>
    [Fact]
    public void A_record_lives_until_its_last_object_is_given_back()
    {
        var zip = Unpack<I18NResourceBundleZip>(Zip(("a.png", Png(6, 4))));
        zip.TQuery(out Sprite? first, "a");
        zip.TQuery(out Sprite? second, "a");
        II18NRes record = zip.TryGetResourceByName("a")!;
        Assert.NotSame(first, second);
        Assert.Equal((new Vector2(6, 4), new Vector2(0.5f)), (first!.Rect.Size, first.Pivot));

        Manager.ReturnBackRes(first);
        Assert.Same(record, zip.TryGetResourceByName("a"));
        Manager.ReturnBackRes(second);
        II18NRes successor = zip.TryGetResourceByName("a")!;
        // The sprite was already given back, so this second return must not count against the
        // successor.
        Manager.ReturnBackRes(second);

        Assert.NotSame(record, successor);
        Assert.Same(successor, zip.TryGetResourceByName("a"));
    }

    /// <summary>
    /// The two texts are equal in value, so a return that looked its record up by value could hit
    /// the wrong one. Looking up a record does not raise its count.
    /// </summary>
    [Fact]
    public void Equal_objects_keep_their_own_records()
    {
        var zip = Unpack<I18NResourceBundleZip>(Zip(("a.txt", Utf8("same")), ("b.txt", Utf8("same"))));
        zip.TQuery(out string? first, "a");
        zip.TQuery(out string? _, "b");

        Manager.ReturnBackRes(first);

        Assert.Equal((0, 1), (zip.TryGetResourceByName("a")!.RefCount, zip.TryGetResourceByName("b")!.RefCount));
    }

    [Fact]
    public void A_text_record_answers_the_request_for_its_text()
    {
        var zip = Unpack<I18NResourceBundleZip>(Zip(("_package.json", Utf8("""[{ "type": "text", "path": "t" }]""")), ("t", Utf8("文"))));
        object? answer = null;

        zip.GetResourceTextByPath("t", (_, _, text) => answer = text);

        Assert.Equal("文", answer);
    }

    [Fact]
    public void An_asset_bundle_shares_its_objects_and_takes_them_along()
    {
        var writer = new BundleWriter("pictures");
        writer.AddFile("_package.json", "text", Utf8("""[{ "name": "logo", "path": "logo_en" }]"""));
        writer.AddFile("logo_en", "sprite", Png(7));
        var bundle = Unpack<I18NResourceBundleAssetBundle>(writer.ToBytes());

        Assert.False(bundle.TQuery(out TextFile? _, "logo"));
        // The operator & evaluates both queries, so both variables are assigned; && could skip the
        // second.
        Assert.True(bundle.TQuery(out Sprite? named, "logo") & bundle.TQuery(out Sprite? direct, "logo_en"));
        Assert.Same(named, direct);
        bundle.Dispose();

        // The variable still holds its reference after Dispose, so this relies on the comparison
        // operator reporting a destroyed object as null.
        Assert.True(named == null);
        Unpack<I18NResourceBundleAssetBundle>(writer.ToBytes()[..40], succeeds: false);
        ExpectError("cannot be read as a bundle");
    }

    private static T Unpack<T>(byte[] bytes, bool succeeds = true)
        where T : II18NResourceBundle, new()
    {
        var bundle = new T();
        // Null until the callback runs, which keeps "not finished" apart from "failed" while
        // frames are stepped.
        bool? result = null;
        RoutineProxy.Start(bundle.UnpackResourceBundle(bytes, (succ, _, _) => result = succ));
        StepUntil(() => result != null);
        Assert.Equal(succeeds, result);
        // Must follow unpacking, since the description is part of the bundle. It is not waited
        // for, so it has to finish inside Start before the caller queries.
        RoutineProxy.Start(bundle.ParseMetaConf());
        return bundle;
    }
}
