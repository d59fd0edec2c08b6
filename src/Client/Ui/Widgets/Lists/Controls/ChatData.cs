/// <summary>The twin of <see cref="Data"/>, for other lists.</summary>
[ForScripts]
public sealed class ChatData
{
    public object? data;
    public float cellSize;

    public void Dispose() => data = null;
}
