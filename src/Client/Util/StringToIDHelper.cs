using Engine.Graphics;

/// <summary>Caches the engine's ids of animation states and shader properties. One table serves both: they are the same hash.</summary>
public sealed class StringToIDHelper : Singleton<StringToIDHelper>
{
    private readonly Dictionary<string, int> _stateDict = [];

    public int GetStateID(string name) => GetPropertyID(name);

    public int GetPropertyID(string name)
    {
        if (!_stateDict.TryGetValue(name, out int id))
        {
            id = Shader.IdOf(name);
            _stateDict[name] = id;
        }
        return id;
    }

    public void Clear() => _stateDict.Clear();
}
