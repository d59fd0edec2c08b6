using Engine.Animation;
using Engine.Assets;
using Engine.Audio;
using Engine.Graphics;
using Engine.Skeletons;
using Engine.Text;

namespace Engine;

/// <summary>The kinds of asset that the engine's areas bring. An area joins here, so that Assets needs to know none of them.</summary>
internal static class EngineAssetKinds
{
    public static AssetKind[] All() =>
    [
        new TemplateKind(),
        new SceneKind(),
        new TextKind(),
        new SoundKind(),
        new FontKind(),
        new TextureKind(),
        new SpriteKind(),
        new AtlasKind(),
        new MaterialKind(),
        new MeshKind(),
        new ShaderKind(),
        new ManifestKind(),
        new DataKind("clip", typeof(Clip)),
        new DataKind("animator", typeof(AnimatorPlan)),
        new DataKind("skeleton", typeof(SkeletonData)),
        new DataKind("data", typeof(DataAsset)),
    ];
}
