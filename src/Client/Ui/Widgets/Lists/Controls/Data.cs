/// <summary>A row of a <see cref="ChatLoopListControll"/>: what it shows, and its height.</summary>
public sealed class Data
{
    public object? data;
    public float cellSize;

    public void Dispose() => data = null;
}
