namespace glib;

/// <summary>Turns a configuration file into a sequence of entries.</summary>
public interface IConfigSystemConfParser : IDisposable
{
    /// <param name="onComplete">Is called only when the file cannot be parsed, with false and the reason.</param>
    IConfigSystemConfParser ParseConf(byte[] rawBytes, Action<bool, string?, object?>? onComplete);

    /// <inheritdoc cref="ParseConf(byte[], Action{bool, string, object})"/>
    IConfigSystemConfParser ParseConf(string confText, Action<bool, string?, object?>? onComplete);

    /// <summary>Walks the entries.</summary>
    /// <param name="valueRetriever">Gives a field's value from what holds it and the field's name.</param>
    /// <param name="iterator">Gets the same item for every entry, and so copies what it wants to keep.</param>
    IConfigSystemConfParser InflateConf(Func<object?, string, string> valueRetriever, Action<ConfigSystemConfItem> iterator);

    Func<object?, string, string> GetValueRetriever();
}
