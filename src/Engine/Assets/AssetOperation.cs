using Engine.Routines;

namespace Engine.Assets;

/// <summary>The loading of an asset in the background. It ends early in a later frame, with null when it has failed.</summary>
public sealed class AssetOperation : Operation
{
    internal AssetOperation()
    {
    }

    public EngineObject? Asset { get; private set; }

    internal void Finish(EngineObject? result)
    {
        Asset = result;
        Finish();
    }
}
