namespace Engine.Platform;

/// <summary>How this machine is connected to others.</summary>
public enum Reachability
{
    None = 0,
    Carrier = 1,
    LocalNetwork = 2,
}
