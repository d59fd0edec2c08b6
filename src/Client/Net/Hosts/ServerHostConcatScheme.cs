/// <summary>How <see cref="ServerHostConfig.GetHost"/> joins a host and a parameter.</summary>
public enum ServerHostConcatScheme
{
    None = 0,
    Port = 1,
    Path = 2,
    Domain = 3,

    /// <summary>Only a bound.</summary>
    Max = 4,
}
