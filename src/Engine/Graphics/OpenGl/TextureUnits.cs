using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>Binds textures, sends their pixels when it is due, and remembers what each unit holds.</summary>
internal sealed class TextureUnits(Gpu gpu)
{
    private const int MostUnits = 32;

    private readonly uint[] _bound = new uint[MostUnits];
    private readonly Texture _transparent = new(1, 1);
    private readonly int _longestSide = gpu.Gl.GetInteger(GetPName.MaxTextureSize);

    public int Count { get; } = Math.Min(MostUnits, gpu.Gl.GetInteger(GetPName.MaxTextureImageUnits));

    /// <summary>A destroyed texture, and one that is too large for the graphics card, reads as transparent.</summary>
    public GpuTexture Bind(int unit, Texture texture)
    {
        if (texture.Gpu is not { } copy || copy.Gpu != gpu)
        {
            if (texture.IsDestroyed || texture.Width > _longestSide || texture.Height > _longestSide)
                return Bind(unit, _transparent);
            copy = new GpuTexture(gpu);
            texture.Gpu = copy;
        }

        bool isBehind = copy.IsBehind(texture);
        if (isBehind || _bound[unit] != copy.Handle)
        {
            gpu.Gl.ActiveTexture(TextureUnit.Texture0 + unit);
            gpu.Gl.BindTexture(TextureTarget.Texture2D, copy.Handle);
            _bound[unit] = copy.Handle;
        }
        if (isBehind)
            copy.CatchUp(texture);
        return copy;
    }

    /// <summary>The driver gives the number of a deleted texture to the next one.</summary>
    public void Forget(uint handle) => _bound.AsSpan().Replace(handle, 0u);
}
