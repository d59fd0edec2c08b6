using System.Numerics;
using Engine;
using Engine.Particles;
using Engine.Scene;

/// <summary>A loaded effect, which shows copies of itself. Each copy holds the asset in its own right and removes itself.</summary>
/// <param name="Request">Null for a template that is always loaded.</param>
public readonly record struct EffectTemplate(SceneObject Template, GameAssetRequest? Request, bool IsLevelFight)
{
    private const int BattleSortingOrder = 9000;
    private const int LevelSortingOrder = 100;

    /// <param name="direction">1 as it is drawn, -1 mirrored.</param>
    public SceneObject ShowSkeleton(EffectSpot spot, float scale, string? animation, int direction, bool isSoul = false)
    {
        SceneObject copy = CopyTo(spot, scale);
        var effect = copy.GetOrAdd<AutoDeactiveSpineParticle>();
        effect.Init(Request, Template, IsLevelFight);
        effect.SetSoulState(isSoul);
        effect.Play(animation, direction, false);
        return copy;
    }

    /// <param name="direction">1 as it is drawn, -1 mirrored.</param>
    public SceneObject ShowParticles(EffectSpot spot, float scale, int direction)
    {
        SceneObject copy = CopyTo(spot, scale);
        copy.Transform.LocalEulerAngles = new Vector3(0, direction == 1 ? 0 : 180, 0);
        foreach (ParticleSystem system in copy.GetAllBelow<ParticleSystem>())
            system.SortingOrder = IsLevelFight ? LevelSortingOrder : BattleSortingOrder;
        copy.GetOrAdd<AutoDestoryParticle>().Init(Request, Template, IsLevelFight);
        return copy;
    }

    private SceneObject CopyTo(EffectSpot spot, float scale)
    {
        Request?.Reload();
        SceneObject copy = EngineObject.Copy(Template, spot.Parent);
        copy.Transform.LocalPosition = spot.LocalPosition;
        copy.Transform.LocalScale = new Vector3(scale);
        copy.Active = true;
        return copy;
    }
}
