namespace Engine.Routines;

/// <summary>Loading or unloading that ends in a later frame, also when it fails; a failure is logged.</summary>
public class Operation : Wait
{
    private bool _isDone;

    internal Operation()
    {
    }

    public sealed override bool IsDone => _isDone;

    public float Progress => _isDone ? 1 : 0;

    internal void Finish() => _isDone = true;
}
