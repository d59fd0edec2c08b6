/// <summary>An entry of the table of named hosts.</summary>
public sealed class ServerHostNode
{
    /// <summary>For <see cref="ServerHostConcatScheme.Domain"/> a format text, with {0} for the entry's name.</summary>
    public string? Host;

    public ServerHostConcatScheme Scheme;
}
