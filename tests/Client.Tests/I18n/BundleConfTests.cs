/*
 * Checks how descriptions of localisation bundles are read, from text lines and from an encoded
 * message, and how fields left out are derived from the resource path. Both forms fill the same
 * kind of entry, which is then found by name.
 */
using Pbdef;
using Protocol;

namespace Client.Tests;

public sealed class BundleConfTests : ClientTest
{
    /// <summary>
    /// The prefix before the first :// picks the retriever and the file extension the unpacker,
    /// unless the entry names them. Without a known prefix the path stays whole and goes to http;
    /// an unknown load policy, Never or 9, falls back to LoadOnInit.
    /// </summary>
    [Theory]
    [InlineData("resourcePath:StreamingAssets://i18n/ui.zip", "StreamingAssets i18n/ui.zip zip LoadOnInit")]
    [InlineData("resourcePath:https://host/a.assetbundle;loadPolicy:2", "http https://host/a.assetbundle assetbundle Deferred")]
    [InlineData("resourcePath:DataFolder://a://b.properties;loadPolicy:OnUse", "data_folder a://b.properties stringtable OnUse")]
    [InlineData("resourcePath:txt;priority:abc;loadPolicy:Never", "http txt zip LoadOnInit")]
    [InlineData("resourcePath:Resources://a.txt;retrieverType:http;unpackerType:zip;loadPolicy:9", "http Resources://a.txt zip LoadOnInit")]
    public void What_an_entry_leaves_open_follows_from_its_path(string fields, string expected)
    {
        var conf = new I18NLocalBundleConf();

        // Entry 0 lacks a name and entry 2 repeats A. Both are logged and skipped, and parsing
        // still succeeds.
        Assert.True(conf.ParseMetaInfoConfig("properties", $"0 = resourcePath:nameless\n1 = name:A;{fields}\n2 = name:A"));

        var entry = conf.GetBundleEntry("A")!;
        Assert.Equal(expected, $"{entry.RetrieverType} {entry.ResourcePath} {entry.UnpackerType} {entry.LoadPolicy}");
        ExpectError("Has No Name:nameless");
        ExpectError("Duplicate Key:A");
    }

    [Fact]
    public void The_message_form_is_understood_like_the_text_forms()
    {
        var message = new I18NBundleConfig();
        message.Ary.Add(new I18NBundleConfigItem { Name = "A", ResourcePathIOS = "i", LoadPolicy = "OnUse" });
        var conf = new I18NLocalBundleConf();

        Assert.True(conf.ParseMetaInfoConfig("pbbytes", message.ToByteArray()));

        var entry = conf.GetBundleEntry("A")!;
        Assert.Equal("i zip OnUse", $"{entry.GetSubResourcePath("iOS")} {entry.UnpackerType} {entry.LoadPolicy}");
    }
}
