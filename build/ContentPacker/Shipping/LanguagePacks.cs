using System.Text;
using System.Text.Json;
using Velquin.ContentPacker.Data;

namespace Velquin.ContentPacker.Shipping;

/// <summary>What the client's localisation manager loads: the root configuration and each language's table of bundles.</summary>
public static class LanguagePacks
{
    // The file host puts its own address here, which nobody knows yet.
    private const string Host = "{Host}";

    /// <summary>A language's one bundle is its text table, as the release has put it on the host.</summary>
    public static void WriteHost(OutputFolder host, Release release)
    {
        var languages = TextFolder.Languages.Select(language =>
        {
            // Clients keep what they have fetched for good, so the address changes with the content.
            string texts = release.HostPathOf(TextFolder.TablePath(language));
            string path = $"languages/{language}/{Path.GetFileName(texts)}.json";
            host.Write(path, Json(new[] { new { name = I18NGameResType.Language, resourcePath = $"{Host}/{texts}" } }));
            return new { name = language, retrieverType = I18NConstDefine.I18NRetrieverType_Http, resourcePath = $"{Host}/{path}" };
        });
        host.Write("languages/root.json", Json(new[] { new { version = "", ary = languages.ToList() } }));
    }

    /// <summary>
    /// The table of bundles that a client falls back to when its server names none. All languages share it, so its one bundle is empty
    /// and every text comes from the language's own table.
    /// </summary>
    public static void WritePackage(OutputFolder package)
    {
        const string Texts = "Confs/Default.txt";
        package.Write(Texts, []);
        package.Write("Confs/Default.xml", Encoding.UTF8.GetBytes(
            $"""<bundles><bundle name="{I18NGameResType.Language}" resourcePath="StreamingAssets://{Texts}"/></bundles>"""));
    }

    private static byte[] Json(object content) => JsonSerializer.SerializeToUtf8Bytes(content);
}
