using System.Collections;
using System.Text;

namespace glib;

/// <summary>The registered plugin lists. Lookups ask those that could be parsed, in the order of registration.</summary>
public sealed class GPluginConfigManager
{
    private readonly OrderedDictionary<string, GPluginConfig> _dicPluginConfigs = [];

    private IEnumerable<GPluginConfig> Parsed => _dicPluginConfigs.Values.Where(list => list.ConfParseSucceed);

    public void AddConfig(string rawFileName, string url, string retrieverType)
    {
        if (!_dicPluginConfigs.TryAdd(url, new GPluginConfig(rawFileName, url, retrieverType)))
            Log.Error("duplicated plugin config:" + url);
    }

    /// <summary>Waits for the hot update and reads the lists, up to the first that cannot be fetched.</summary>
    public IEnumerator InitializeInRoutine()
    {
        yield return G.VersionSystem.WaitForUpdateComplete();
        foreach (GPluginConfig list in _dicPluginConfigs.Values.ToArray())
        {
            byte[]? file = null;
            yield return GPluginUtils.FetchChecked(list.Url, bytes => file = bytes);
            if (file == null)
            {
                Log.Error("retrive url failed:" + list.Url);
                yield break;
            }

            if (Decode(file, list.RawFileName) is { } text)
                list.ParseConfig(text);
            else
                Log.Error($"{list.Url} is damaged, or was enciphered with other keys.");
        }
    }

    public GPluginNode? FindPluginNode(string? pluginId) =>
        Parsed.Select(list => list.FindPluginNode(pluginId)).FirstOrDefault(plugin => plugin != null);

    /// <summary>The first value that is not empty, or else the empty text.</summary>
    public string GetMetaValue(string metaName) =>
        Parsed.Select(list => list.GetMetaValue(metaName)).FirstOrDefault(value => value != "", "");

    private static string? Decode(byte[] file, string rawFileName)
    {
        int length = file.Length;
        if (!file.AsSpan().StartsWith("<?xml"u8))
            QenCLoader.LineUpIxTextureInSc(file, QenCLoaderHelper.GetCLoaderOrder(Path.GetFileName(rawFileName)), out length);
        return length < 0 ? null : Encoding.UTF8.GetString(file, 0, length);
    }
}
