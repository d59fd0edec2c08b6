/// <summary>Turns a configuration file of the localisation system into a sequence of entries.</summary>
public interface II18NConfParser : IDisposable
{
    /// <param name="onComplete">Is called only when the file cannot be parsed, with false and the reason.</param>
    II18NConfParser ParseConf(byte[] rawBytes, Action<bool, string?, object?>? onComplete = null);

    /// <inheritdoc cref="ParseConf(byte[], Action{bool, string, object})"/>
    II18NConfParser ParseConf(string confText, Action<bool, string?, object?>? onComplete = null);

    /// <summary>Walks the entries. Of a key that an entry repeats, the last value counts.</summary>
    /// <param name="iterator">Gets the same item for every entry, and so copies what it wants to keep.</param>
    II18NConfParser InflateConf(Func<object?, string, string> valueRetriever, Action<I18NConfItem> iterator);

    Func<object?, string, string> GetValueRetriever();
}
