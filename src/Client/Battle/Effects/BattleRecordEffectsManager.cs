/*
 * Awakening turns each template into its own pool, the Retrive and Recycle methods pass objects
 * out of and back into the matching pool, and destruction disposes both.
 */
using Engine.Scene;
using Engine.UI;

/// <summary>Two pools, of an effect for harm and of one for healing.</summary>
[ForScripts]
public sealed class BattleRecordEffectsManager : ComponentSingleton<BattleRecordEffectsManager>
{
    private const int PoolSize = 20;

    public SceneObject? _textTemplate, _textTemplateCure;

    private ObjectPool? _objectPool, _objectPoolCure;

    protected override void OnAwake()
    {
        base.OnAwake();
        // Without the harm template neither pool is made, even if the healing one is set;
        // retrieving then gives null and recycling does nothing.
        if (_textTemplate == null)
            return;
        _objectPool = PoolOf(_textTemplate);
        _objectPoolCure = PoolOf(_textTemplateCure);
    }

    public override void Destroying()
    {
        base.Destroying();
        _objectPool?.Dispose();
        _objectPoolCure?.Dispose();
    }

    public SceneObject? RetriveNormalParticleObj() => _objectPool?.Retrive();

    public SceneObject? RetriveCurveParticleObj() => _objectPoolCure?.Retrive();

    public void RecycleNormalParticleObj(SceneObject? obj) => _objectPool?.Recycle(obj);

    public void RecycleCurveParticleObj(SceneObject? obj) => _objectPoolCure?.Recycle(obj);

    private static ObjectPool? PoolOf(SceneObject? template)
    {
        if (template == null)
            return null;
        // This changes the template itself, and it does so before the pool receives it.
        template.Get<Canvas>()?.SortingLayer = BattleDataSystemUtils.BattleSortingLayer;
        template.Active = false;
        return new ObjectPool(template, PoolSize, autoRecycle: false);
    }
}
