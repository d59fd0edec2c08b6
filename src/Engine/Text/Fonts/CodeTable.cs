namespace Engine.Text;

/// <summary>A map from character codes in which the low codes, which most texts are made of, cost one array access.</summary>
internal sealed class CodeTable<T>(int directCodes)
    where T : class
{
    private readonly T?[] _direct = new T?[directCodes];
    private readonly Dictionary<int, T> _others = [];

    public T? Find(int code) => (uint)code < (uint)_direct.Length ? _direct[code] : _others.GetValueOrDefault(code);

    public T Add(int code, T value)
    {
        if ((uint)code < (uint)_direct.Length)
            _direct[code] = value;
        else
            _others[code] = value;
        return value;
    }
}
