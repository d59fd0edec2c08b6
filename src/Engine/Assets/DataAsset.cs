using Engine.Scene;

namespace Engine.Assets;

/// <summary>Base of assets that are nothing but authored fields: they are saved, loaded and copied without further code.</summary>
public abstract class DataAsset : EngineObject
{
    internal override EngineObject CopyAsset()
    {
        var copy = (EngineObject)AuthoredType.Of(GetType()).Construct();
        TreeCopier.CopyValues(this, copy);
        return copy;
    }
}
