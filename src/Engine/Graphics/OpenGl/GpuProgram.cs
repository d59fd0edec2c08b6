/*
 * Holds a linked shader program and feeds it the values of a batch. Uniform locations are looked
 * up once in the constructor; then Use makes the program current and sends matrices and material
 * properties, and SetMainTextures follows for that batch and for each that continues it. Main
 * textures take the texture units from 0 up, and the material's other textures the units after
 * them.
 */
using System.Numerics;
using Engine.Time;
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>One compiled variant of a shader, which knows where its uniforms lie.</summary>
internal sealed unsafe class GpuProgram
{
    private readonly Gpu _gpu;
    private readonly uint _handle;
    private readonly int _mainTextures;
    /// <summary>
    /// Negative where this variant lacks the uniform. OpenGL ignores values sent to location -1, so
    /// the setters check just where more than a plain upload hangs on it.
    /// </summary>
    private readonly int _worldToCanvas, _canvasToClip, _clipRect, _tiling, _texelSize, _maskFrom, _time;
    private readonly (ShaderProperty Property, int Location)[] _properties;

    public GpuProgram(Gpu gpu, uint handle, ShaderSource source, int mainTextures)
    {
        _gpu = gpu;
        _handle = handle;
        _mainTextures = mainTextures;
        _worldToCanvas = LocationOf("_ToCanvas");
        _canvasToClip = LocationOf("_ToScreen");
        _clipRect = LocationOf("_ClipRect");
        _tiling = LocationOf("_MainTex_ST");
        _texelSize = LocationOf("_MainTex_TexelSize");
        _maskFrom = LocationOf("_MaskFrom");
        _time = LocationOf("_Time");
        _properties =
            [.. source.Uniforms.Select(property => (property, Location: LocationOf(property.Name))).Where(own => own.Location >= 0)];

        // Uniform1 writes to the program in use, so this must come first. Samplers start at unit
        // 0, which suits the first texture; the others are _MoreTex[0] on unit 1, _MoreTex[1] on
        // unit 2 and so on.
        gpu.Gl.UseProgram(handle);
        for (int unit = 1; unit < mainTextures; unit++)
            gpu.Gl.Uniform1(LocationOf($"_MoreTex[{unit - 1}]"), unit);
    }

    /// <summary>
    /// The matrices come by value, so their addresses can be taken without pinning.
    /// </summary>
    public void Use(in Batch batch, Matrix4x4 worldToCanvas, Matrix4x4 canvasToClip)
    {
        GL gl = _gpu.Gl;
        gl.UseProgram(_handle);
        // Sent untransposed: OpenGL reads the rows of a System.Numerics matrix as columns, which
        // turns its row-vector form into the column-vector form.
        gl.UniformMatrix4(_worldToCanvas, 1, false, (float*)&worldToCanvas);
        gl.UniformMatrix4(_canvasToClip, 1, false, (float*)&canvasToClip);
        gl.Uniform4(_tiling, batch.Material.Tiling);
        if (batch.State.Clip is { Rect: var clip })
            gl.Uniform4(_clipRect, clip.XMin, clip.YMin, clip.XMax, clip.YMax);
        // What such a shader draws changes with time, so using it invalidates the picture.
        if (_time >= 0)
        {
            gl.Uniform1(_time, GameClock.Now);
            Picture.Invalidate();
        }

        int nextUnit = _mainTextures;
        foreach ((ShaderProperty property, int location) in _properties)
            SetProperty(property, location, batch, ref nextUnit);
    }

    /// <summary>
    /// Needs at least one texture if the shader reads the texel size or the mask threshold, as both
    /// describe the first texture alone.
    /// </summary>
    public void SetMainTextures(ReadOnlySpan<Texture> textures)
    {
        for (int unit = 0; unit < textures.Length; unit++)
            _gpu.Textures.Bind(unit, textures[unit]);
        if (_texelSize >= 0)
            _gpu.Gl.Uniform4(_texelSize, new Vector4(textures[0].TexelSize, textures[0].Width, textures[0].Height));

        // A mask has no half pixels, so those along the rim of a glyph would make it bolder.
        if (_maskFrom >= 0)
            _gpu.Gl.Uniform1(_maskFrom, textures[0].Format == TextureFormat.A8 ? 0.5f : 0);
    }

    private void SetProperty(ShaderProperty property, int location, in Batch batch, ref int nextUnit)
    {
        GL gl = _gpu.Gl;
        Material material = batch.Material;
        PropertyId id = property.Id;
        switch (property.Kind)
        {
            case PropertyKind.Float:
                gl.Uniform1(location, material.GetFloat(id));
                break;
            case PropertyKind.Int:
                gl.Uniform1(location, material.GetInt(id));
                break;
            case PropertyKind.Vector:
                gl.Uniform4(location, material.GetVector(id));
                break;
            case PropertyKind.Texture:
                Texture? texture = (id == PropertyId.AlphaTexture ? batch.AlphaTexture : null) ?? material.GetTexture(id);
                // The order of preference is the batch's alpha texture, for that property alone,
                // then the material's, the global one, and white.
                _gpu.Textures.Bind(nextUnit, texture ?? Shader.Globals.GetValueOrDefault(id) ?? Texture.White);
                gl.Uniform1(location, nextUnit++);
                break;
            case PropertyKind.Floats:
                // The rest is zeroed, or the values of the material drawn before would stay.
                Span<float> values = stackalloc float[property.Length];
                ReadOnlySpan<float> given = material.GetFloats(id);
                // Extra values are cut off: with a length of 8, ten given values lose two, while
                // three leave five zeros.
                given[..Math.Min(given.Length, values.Length)].CopyTo(values);
                gl.Uniform1(location, (ReadOnlySpan<float>)values);
                break;
        }
    }

    private int LocationOf(string uniform) => _gpu.Gl.GetUniformLocation(_handle, uniform);
}
