/*
 * Turns a file's bytes or text into parsed state through Read, which each format supplies, and
 * then walks that state through Entries. ParseConf comes first and InflateConf after it; both
 * return the parser itself, so the calls can be chained. Malformed input is logged and reported
 * through the callback instead of being thrown.
 */
using System.Text.Json;
using System.Xml;
using Protocol;

namespace glib;

/// <summary>What the parsers of all formats share: how a bad file is reported, and how entries become items.</summary>
public abstract class ConfigParser : IConfigSystemConfParser
{
    public abstract void Dispose();

    public IConfigSystemConfParser ParseConf(byte[] rawBytes, Action<bool, string?, object?>? onComplete) =>
        Attempt(() => Read(rawBytes), onComplete);

    public IConfigSystemConfParser ParseConf(string confText, Action<bool, string?, object?>? onComplete) =>
        Attempt(() => Read(confText), onComplete);

    public IConfigSystemConfParser InflateConf(Func<object?, string, string> valueRetriever, Action<ConfigSystemConfItem> iterator)
    {
        var item = new ConfigSystemConfItem();
        foreach (IEnumerable<(string Name, object? Container)> entry in Entries())
        {
            // One item serves all entries, so without this an entry that lacks a field would show
            // the value of the entry before.
            item.Clear();
            // A name that occurs twice in one entry keeps its last value, where AddConf would
            // throw.
            foreach ((string name, object? container) in entry)
                item.DicKeyValuePair[name] = valueRetriever(container, name);
            iterator(item);
        }
        return this;
    }

    public Func<object?, string, string> GetValueRetriever() => GetValue;

    public abstract string GetValue(object? container, string key);

    protected virtual void Read(byte[] bytes) => Read(StringUtils.DecodeFile(bytes));

    protected abstract void Read(string text);

    /// <summary>For every entry its fields, each with what <see cref="GetValue"/> takes the value from.</summary>
    protected abstract IEnumerable<IEnumerable<(string Name, object? Container)>> Entries();

    private ConfigParser Attempt(Action read, Action<bool, string?, object?>? onFailure)
    {
        // Only the exceptions listed below become a report; any other reaches the caller of
        // ParseConf.
        try
        {
            read();
        }
        catch (Exception error) when (error is JsonException or XmlException or FormatException or WireFormatException)
        {
            Debug.LogError(error.Message);
            onFailure?.Invoke(false, error.Message, null);
        }
        return this;
    }
}
