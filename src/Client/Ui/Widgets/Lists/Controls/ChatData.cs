/// <summary>The twin of <see cref="Data"/> for the scripts' own lists.</summary>
public sealed class ChatData
{
    public object? data;
    public float cellSize;

    public void Dispose() => data = null;
}
