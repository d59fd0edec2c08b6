namespace glib;

/// <summary>One entry of a configuration file: its fields with their values as text.</summary>
public class ConfigSystemConfItem
{
    public Dictionary<string, string> DicKeyValuePair { get; set; } = [];

    /// <exception cref="ArgumentException">The entry has that field already.</exception>
    public void AddConf(string key, string value) => DicKeyValuePair.Add(key, value);

    /// <summary>Removes the field whatever its value.</summary>
    public void RemoveConf(string key, string? value) => DicKeyValuePair.Remove(key);

    public void Clear() => DicKeyValuePair.Clear();
}
