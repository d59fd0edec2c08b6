/*
 * Adapts one of the framework's configuration parsers to II18NConfParser. Parsing and value lookup
 * go straight to the wrapped format, and each entry it inflates is copied field by field into an
 * I18NConfItem. ParseConf comes before InflateConf, which walks what was parsed.
 */
using glib;

/// <summary>The formats are those of the framework's configuration files, so its parsers do the reading.</summary>
public abstract class I18NConfParser(ConfigParser format) : II18NConfParser
{
    public void Dispose() => format.Dispose();

    public II18NConfParser ParseConf(byte[] rawBytes, Action<bool, string?, object?>? onComplete = null)
    {
        format.ParseConf(rawBytes, onComplete);
        return this;
    }

    public II18NConfParser ParseConf(string confText, Action<bool, string?, object?>? onComplete = null)
    {
        format.ParseConf(confText, onComplete);
        return this;
    }

    public II18NConfParser InflateConf(Func<object?, string, string> valueRetriever, Action<I18NConfItem> iterator)
    {
        var item = new I18NConfItem();
        format.InflateConf(valueRetriever, entry =>
        {
            // One item serves the whole walk, so without clearing, a key of the previous entry
            // would linger in an entry that lacks it.
            item.Clear();
            foreach ((string name, string value) in entry.DicKeyValuePair)
                AddField(item, name, value);
            iterator(item);
        });
        return this;
    }

    public Func<object?, string, string> GetValueRetriever() => GetValue;

    public string GetValue(object? container, string key) => format.GetValue(container, key);

    private protected virtual void AddField(I18NConfItem item, string name, string value) => item.AddConf(name, value);
}
