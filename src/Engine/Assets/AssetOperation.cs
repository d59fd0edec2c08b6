using Engine.Routines;

namespace Engine.Assets;

/// <summary>The loading of an asset in the background. It ends early in a later frame, with none when it has failed.</summary>
public sealed class AssetOperation : Wait
{
    private bool _isDone;

    internal AssetOperation()
    {
    }

    public override bool IsDone => _isDone;

    public float Progress => _isDone ? 1 : 0;

    public EngineObject? Asset { get; private set; }

    internal void Finish(EngineObject? result) => (Asset, _isDone) = (result, true);
}
