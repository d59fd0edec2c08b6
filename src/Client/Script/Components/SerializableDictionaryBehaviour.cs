using Engine.Scene;

/// <summary>Carries a table of named references on a scene object.</summary>
public sealed class SerializableDictionaryBehaviour : Component
{
    public SerializableDictionary? _dictionary = new();

    public override void Destroying()
    {
        _dictionary?.Destroy();
        _dictionary = null;
    }
}
