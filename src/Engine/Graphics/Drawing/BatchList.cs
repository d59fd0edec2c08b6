namespace Engine.Graphics;

/// <summary>A run of triangles that one call draws.</summary>
internal record struct Batch(DrawState State, Material Material, Texture? AlphaTexture, int FirstIndex, int FirstTexture)
{
    public int IndexCount { get; set; }
    public int TextureCount { get; set; }

    /// <summary>Whether it differs from the batch before it in its textures alone.</summary>
    public bool Continues { get; init; }
}

/// <summary>Joins neighbours in the order of drawing into batches; it never changes that order.</summary>
internal sealed class BatchList
{
    // As many as a busy picture has.
    private const int UsualBatches = 512;

    private GrowingArray<Batch> _batches;
    private GrowingArray<Texture> _textures;
    private uint _usedUnits;
    private int _lastUnit;

    public BatchList()
    {
        _batches.Reserve(UsualBatches);
        _textures.Reserve(UsualBatches);
    }

    public ReadOnlySpan<Batch> All => _batches.Values;

    /// <summary>How many main textures one batch may have, 32 at the most.</summary>
    public int Units { get; set => DrawList.SetBatching(ref field, value); } = 1;

    /// <summary>Whether any batch needs the depth or the stencil buffer.</summary>
    public bool UsesDepthOrStencil { get; private set; }

    public Span<Texture> TexturesOf(in Batch batch) => _textures.Values.Slice(batch.FirstTexture, batch.TextureCount);

    public void Clear()
    {
        _batches.Forget();
        _textures.Forget();
        UsesDepthOrStencil = false;
    }

    /// <summary>Adds a visible item whose triangles begin at that index, and answers the unit that holds its texture.</summary>
    public int Add(in DrawItem item, int firstIndex)
    {
        Paint paint = item.Paint;
        Material material = paint.Material!;
        ShaderSource shader = material.Shader!.Source;
        Texture texture = paint.Texture ?? material.MainTexture ?? Texture.White;
        bool fits = All is [.., var last] && ReferenceEquals(last.Material, material) && last.State == item.State
            && ReferenceEquals(last.AlphaTexture, paint.AlphaTexture);
        int units = shader.SharesTextures ? Units : 1;
        if (!fits || !TryTakeUnit(texture, units))
        {
            Begin(new Batch(item.State, material, paint.AlphaTexture, firstIndex, _textures.Count) { Continues = fits });
            TryTakeUnit(texture, units);
            UsesDepthOrStencil |= shader.UsesDepth || item.State.Stencil == StencilStep.Raise || item.State.StencilDepth > 0;
        }
        _batches.Values[^1].IndexCount += paint.Indices.Length;
        return _lastUnit;
    }

    // A batch that only ran out of units hands its textures on, so that few have to be bound again.
    private void Begin(Batch batch)
    {
        if (batch.Continues)
        {
            batch.TextureCount = All[^1].TextureCount;
            Span<Texture> inherited = _textures.Append(batch.TextureCount);
            TexturesOf(All[^1]).CopyTo(inherited);
        }
        _batches.Add(batch);
        _usedUnits = 0;
    }

    private bool TryTakeUnit(Texture texture, int units)
    {
        ref Batch batch = ref _batches.Values[^1];
        Span<Texture> textures = TexturesOf(batch);
        int unit = 0;
        while (unit < textures.Length && !ReferenceEquals(textures[unit], texture))
            unit++;

        if (unit == textures.Length && unit < units)
        {
            _textures.Add(texture);
            batch.TextureCount++;
        }
        else if (unit == textures.Length)
        {
            if (!TryFindIdleUnit(units, out unit))
                return false;
            textures[unit] = texture;
        }
        _usedUnits |= 1u << unit;
        _lastUnit = unit;
        return true;
    }

    // Textures that take turns come round again, so the one used last is the one that is needed last.
    private bool TryFindIdleUnit(int units, out int unit)
    {
        for (int back = 0; back < units; back++)
        {
            unit = (_lastUnit - back + units) % units;
            if ((_usedUnits >> unit & 1) == 0)
                return true;
        }
        unit = 0;
        return false;
    }
}
