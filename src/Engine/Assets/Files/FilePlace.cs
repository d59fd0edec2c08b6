namespace Engine.Assets;

/// <summary>Where a reader or writer is in its file: objects, component and members. It is put into words only for a fault.</summary>
internal sealed class FilePlace
{
    private readonly List<string> _steps = [];

    public int Depth => _steps.Count;

    public void Enter(string step) => _steps.Add(step);

    public void Leave() => _steps.RemoveAt(_steps.Count - 1);

    public void ReturnTo(int depth) => _steps.RemoveRange(depth, _steps.Count - depth);

    /// <summary>Ready to stand before a message.</summary>
    public override string ToString() => _steps.Count == 0 ? "" : string.Join(" > ", _steps) + ": ";
}
