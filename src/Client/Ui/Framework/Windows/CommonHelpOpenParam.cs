/// <summary>What the common help window is opened with.</summary>
public sealed class CommonHelpOpenParam
{
    public string? HelpContent { get; set; }
}
