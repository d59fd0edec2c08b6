using Engine.Particles;

/// <summary>Gives the particle systems of an effect the sorting order of the window that they play in.</summary>
public sealed class ParticleProperty : BaseLayerProperty
{
    public ParticleSystem?[]? particleSystems;

    /// <summary>The orders to draw above the window, and the seconds that the effect lasts.</summary>
    public int autoAddedLayer = 1;
    public float particleDelayCompleteTime = 5;

    private bool _isCreated, resetParticle;

    private IEnumerable<ParticleSystem> LiveSystems => (particleSystems ?? []).Where(system => system != null)!;

    public override void Created()
    {
        _isCreated = true;
        Init();
        if (resetParticle)
            Set(currentLayer, false);
    }

    public override void Destroying() => particleSystems = null;

    public override void Init()
    {
        if (layerInitType is LayerPropertyInitType.SetDefaultValueAtEnable or LayerPropertyInitType.SetDefaultValueAtEnableAndDisable)
            SetDefaultLayer(initLayer);
        if (layerInitType is LayerPropertyInitType.SetDefaultValueAtEnableAndDisable)
            ActiveParticleSystems(false);
    }

    public void ActiveParticleSystems(bool active)
    {
        foreach (ParticleSystem system in LiveSystems)
            system.Owner.Active = active;
    }

    public override void SetDefaultLayer(int layer)
    {
        if (layer == currentLayer)
            return;
        base.SetDefaultLayer(layer);
        Set(layer, false);
    }

    public override void SetLayer(int layer)
    {
        if (layer == currentLayer)
            return;
        base.SetLayer(layer);
        Set(layer, false);
    }

    public override void SetLayerAddedInit(int layer) => Set(layer + initLayer, false);

    public override void ResetLayer() => Set(initLayer, false);

    /// <summary>Before its creation it only notes that <see cref="BaseLayerProperty.currentLayer"/> is due.</summary>
    public override void Set(int layer, bool graphic)
    {
        resetParticle = !_isCreated;
        if (resetParticle)
            return;
        foreach (ParticleSystem system in LiveSystems)
            system.SortingOrder = layer;
    }
}
