/*
 * Each retrieval copies the given template and each return destroys the object, so neither depends
 * on Init having run.
 */
using Engine;
using Engine.Scene;

/// <summary>Makes and discards particle effects for scripts. Nothing is pooled, whatever its names promise.</summary>
public sealed class BattleRecordEngineParticleManager : Singleton<BattleRecordEngineParticleManager>
{
    public int initPoolCount = 50;
    public Dictionary<string, ObjectPool>? engineParticlePools;

    public void Init()
    {
        // The dictionary marks that Init has run; Dispose clears it, so a later Init starts anew.
        if (engineParticlePools != null)
            return;
        engineParticlePools = [];
        Debug.Log("inited");
    }

    public void Dispose() => engineParticlePools = null;

    public SceneObject? RetriveParticleObj(EngineObject? obj) =>
        obj is SceneObject template && template != null ? EngineObject.Copy(template) : null;

    public void RecyleParticleObj(SceneObject? obj) => EngineObject.Destroy(obj);
}
