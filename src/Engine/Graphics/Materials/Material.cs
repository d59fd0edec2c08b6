using System.Numerics;

namespace Engine.Graphics;

/// <summary>
/// A shader with values for its properties. Values are kept as set, whether the shader knows them or not; one that was never set reads
/// as the shader's default. Floats and ints are one kind, as are colours and vectors. Without a shader a material draws nothing.
/// </summary>
public sealed class Material : EngineObject
{
    private readonly Dictionary<PropertyId, double> _numbers = [];
    private readonly Dictionary<PropertyId, Vector4> _vectors = [];
    private readonly Dictionary<PropertyId, Texture?> _textures = [];
    private readonly Dictionary<PropertyId, float[]> _arrays = [];
    private readonly HashSet<string> _keywords = [];
    private Shader? _shader;
    private int _queue = -1;

    public Material(Shader? shader)
    {
        _shader = shader;
        Name = shader?.Name ?? "";
    }

    public Material(Material source)
    {
        Name = source.Name;
        _shader = source._shader;
        _queue = source._queue;
        _numbers = new(source._numbers);
        _vectors = new(source._vectors);
        _textures = new(source._textures);
        _arrays = source._arrays.ToDictionary(pair => pair.Key, pair => pair.Value.ToArray());
        _keywords = [.. source._keywords];
    }

    /// <summary>Draws texture times vertex colour. Shared by all, so it ignores every write.</summary>
    public static Material Default { get; } = new(Shader.Default) { IsFixed = true };

    /// <summary>The same for sprites that keep their alpha in a texture of its own.</summary>
    public static Material SplitAlpha { get; } = new(Shader.SplitAlpha) { IsFixed = true };

    /// <summary>Draws lines and trails that were given no material.</summary>
    internal static Material Band { get; } = new(Shader.Band) { IsFixed = true };

    public Shader? Shader
    {
        get => _shader;
        set => SetOrdering(ref _shader, value);
    }

    /// <summary>Orders drawing within one canvas or renderer, low first; -1 takes the shader's.</summary>
    public int Queue
    {
        get => _queue;
        set => SetOrdering(ref _queue, value);
    }

    /// <summary>"_Color"; white when neither material nor shader has one.</summary>
    public Color Color
    {
        get => Has(PropertyId.Color) ? GetColor(PropertyId.Color) : Color.White;
        set => SetColor(PropertyId.Color, value);
    }

    /// <summary>"_MainTex".</summary>
    public Texture? MainTexture
    {
        get => GetTexture(PropertyId.MainTexture);
        set => SetTexture(PropertyId.MainTexture, value);
    }

    public Vector2 MainTextureScale
    {
        get => new(Tiling.X, Tiling.Y);
        set => SetVector(PropertyId.MainTextureTiling, Tiling with { X = value.X, Y = value.Y });
    }

    public Vector2 MainTextureOffset
    {
        get => new(Tiling.Z, Tiling.W);
        set => SetVector(PropertyId.MainTextureTiling, Tiling with { Z = value.X, W = value.Y });
    }

    public IReadOnlyCollection<string> Keywords => _keywords;

    internal IReadOnlyDictionary<PropertyId, double> Numbers => _numbers;
    internal IReadOnlyDictionary<PropertyId, Vector4> Vectors => _vectors;
    internal IReadOnlyDictionary<PropertyId, Texture?> Textures => _textures;
    internal IReadOnlyDictionary<PropertyId, float[]> Arrays => _arrays;
    internal bool IsFixed { get; init; }
    internal int DrawQueue => _queue >= 0 ? _queue : _shader?.Source.Queue ?? ShaderSource.DefaultQueue;
    internal Vector4 Tiling => _vectors.GetValueOrDefault(PropertyId.MainTextureTiling, new Vector4(1, 1, 0, 0));

    /// <summary>One bit for each keyword of the shader, set while it is on.</summary>
    internal int KeywordBits
    {
        get
        {
            int bits = 0;
            for (int bit = 0; _keywords.Count > 0 && bit < _shader?.Source.Keywords.Count; bit++)
                bits |= _keywords.Contains(_shader.Source.Keywords[bit]) ? 1 << bit : 0;
            return bits;
        }
    }

    /// <summary>Whether the shader declares the property or a value of any kind was set for it.</summary>
    public bool Has(PropertyId id) =>
        _numbers.ContainsKey(id) || _vectors.ContainsKey(id) || _textures.ContainsKey(id) || _arrays.ContainsKey(id)
        || _shader?.Source.Find(id) is not null;

    public float GetFloat(PropertyId id) => (float)GetNumber(id);

    public void SetFloat(PropertyId id, float value) => SetNumber(id, value);

    public int GetInt(PropertyId id) => (int)GetNumber(id);

    public void SetInt(PropertyId id, int value) => SetNumber(id, value);

    public Color GetColor(PropertyId id) => GetVector(id);

    public void SetColor(PropertyId id, Color value) => SetVector(id, value);

    public Vector4 GetVector(PropertyId id) => _vectors.TryGetValue(id, out var value) ? value : DefaultOf(id);

    public void SetVector(PropertyId id, Vector4 value) => Store(_vectors, id, value);

    public Texture? GetTexture(PropertyId id) => _textures.GetValueOrDefault(id);

    public void SetTexture(PropertyId id, Texture? value)
    {
        if (Store(_textures, id, value) && id == PropertyId.MainTexture)
            DrawList.MarkBatches();
    }

    /// <summary>Empty when none was set.</summary>
    public ReadOnlySpan<float> GetFloats(PropertyId id) => _arrays.GetValueOrDefault(id);

    public void SetFloats(PropertyId id, ReadOnlySpan<float> values)
    {
        if (!_arrays.TryGetValue(id, out var kept) || kept.Length != values.Length)
        {
            Store(_arrays, id, values.ToArray());
        }
        else if (!values.SequenceEqual(kept))
        {
            values.CopyTo(kept);
            Picture.Invalidate();
        }
    }

    public bool HasKeyword(string keyword) => _keywords.Contains(keyword);

    public void EnableKeyword(string keyword) => SetKeyword(keyword, true);

    public void DisableKeyword(string keyword) => SetKeyword(keyword, false);

    public void SetKeyword(string keyword, bool on)
    {
        if (!IsFixed && (on ? _keywords.Add(keyword) : _keywords.Remove(keyword)))
            Picture.Invalidate();
    }

    internal void SetNumber(PropertyId id, double value) => Store(_numbers, id, value);

    internal override EngineObject CopyAsset() => new Material(this);

    // The shared defaults outlive whoever destroys the material of a graphic without asking which one it is.
    internal override void RunDestruction()
    {
        if (!IsFixed)
            base.RunDestruction();
    }

    private double GetNumber(PropertyId id) => _numbers.TryGetValue(id, out double value) ? value : DefaultOf(id).X;

    private Vector4 DefaultOf(PropertyId id) => _shader?.Source.Find(id)?.Default ?? default;

    private bool Store<T>(Dictionary<PropertyId, T> values, PropertyId id, T value)
    {
        if (IsFixed || values.TryGetValue(id, out var old) && EqualityComparer<T>.Default.Equals(old, value))
            return false;
        values[id] = value;
        Picture.Invalidate();
        return true;
    }

    private void SetOrdering<T>(ref T stored, T value)
    {
        if (IsFixed)
            return;
        DrawOrder.MarkChanged();
        DrawList.SetBatching(ref stored, value);
    }
}
