namespace glib;

/// <summary>Reads lines of the form "key = name:value;name:value", each an entry. Further files add to those before.</summary>
public sealed class ConfigSystemConfParser_Properties : ConfigParser
{
    private Dictionary<string, string> _dicProperties = [];

    public override void Dispose() => _dicProperties.Clear();

    /// <param name="container">The pieces of one field, split at its colons.</param>
    public override string GetValue(object? container, string key) => container is string[] pieces ? string.Join(':', pieces.Skip(1)) : "";

    protected override void Read(string text) => TextParser.Parse(text, ref _dicProperties);

    protected override IEnumerable<IEnumerable<(string Name, object? Container)>> Entries() => _dicProperties.Values.Select(line =>
        from field in line.Split(';')
        let pieces = field.Split(':')
        where pieces.Length > 1
        select (pieces[0], (object?)pieces));
}
