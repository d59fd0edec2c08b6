using Engine.Routines;

namespace Engine.Assets;

/// <summary>The opening of a bundle in the background. It ends early in a later frame, with none when it has failed.</summary>
public sealed class BundleOperation : Wait
{
    private bool _isDone;

    internal BundleOperation()
    {
    }

    public override bool IsDone => _isDone;

    public float Progress => _isDone ? 1 : 0;

    public Bundle? Bundle { get; private set; }

    internal void Finish(Bundle? result) => (Bundle, _isDone) = (result, true);
}
