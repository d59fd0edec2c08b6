using Engine.Routines;

namespace Engine.Assets;

/// <summary>The opening of a bundle in the background. It ends early in a later frame, with null when it has failed.</summary>
public sealed class BundleOperation : Operation
{
    private bool _isAbandoned;

    internal BundleOperation()
    {
    }

    public Bundle? Bundle { get; private set; }

    /// <summary>Nobody wants the bundle any more: it is unloaded with its assets, now or when it arrives.</summary>
    public void Abandon()
    {
        _isAbandoned = true;
        Bundle?.Unload(withObjects: true);
        Bundle = null;
    }

    internal void Finish(Bundle? result)
    {
        Bundle = result;
        Finish();
        if (_isAbandoned)
            Abandon();
    }
}
