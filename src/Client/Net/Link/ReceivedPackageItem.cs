using Protocol;

/// <summary>A decoded packet that is kept for the listeners of its command.</summary>
public sealed class ReceivedPackageItem
{
    public uint cmdId;

    /// <summary>Null when no table knows the command.</summary>
    public IMessage? message;
}
