using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>
/// A texture's copy in graphics memory. It is freed with its texture: when that is destroyed, or some time after it is collected.
/// </summary>
internal sealed unsafe class GpuTexture(Gpu gpu) : IDisposable
{
    private static readonly int[] WhiteWithRedAsAlpha = [(int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.Red];

    private (TextureFilter, TextureWrap)? _sampling;
    private bool _hasStorage;
    private long _bytes;
    private uint _framebuffer, _depthAndStencil;

    ~GpuTexture() => MainThread.Post(Free);

    public Gpu Gpu => gpu;

    public uint Handle { get; } = gpu.Gl.GenTexture();

    public bool IsBehind(Texture texture) => _sampling != (texture.Filter, texture.Wrap) || !texture.Unsent.IsEmpty;

    /// <summary>Sends what has changed. The texture must be bound to the active unit.</summary>
    public void CatchUp(Texture texture)
    {
        _sampling = (texture.Filter, texture.Wrap);
        bool smooth = texture.Filter == TextureFilter.Bilinear;
        GLEnum filter = smooth ? GLEnum.Linear : GLEnum.Nearest;
        GLEnum fromMipmaps = smooth ? GLEnum.LinearMipmapNearest : GLEnum.NearestMipmapNearest;
        GLEnum wrap = texture.Wrap switch
        {
            TextureWrap.Repeat => GLEnum.Repeat,
            TextureWrap.Mirror => GLEnum.MirroredRepeat,
            _ => GLEnum.ClampToEdge,
        };
        Set(GLEnum.TextureMagFilter, filter);
        Set(GLEnum.TextureMinFilter, texture.HasMipmaps ? fromMipmaps : filter);
        Set(GLEnum.TextureWrapS, wrap);
        Set(GLEnum.TextureWrapT, wrap);

        // Of the two levels around the drawn size the larger is taken: the smaller would be magnified, and blur.
        gpu.Gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureLodBias, -0.5f);

        // Last: a driver that knows the filter makes room for the mipmaps at once, instead of moving the picture for them.
        if (!_hasStorage || !texture.Unsent.IsEmpty)
            SendPixels(texture);
    }

    /// <summary>Makes the texture the place that is drawn into and read from.</summary>
    public void BindFramebuffer(Texture texture)
    {
        GL gl = gpu.Gl;
        bool isNew = _framebuffer == 0;
        if (isNew)
            (_framebuffer, _depthAndStencil) = (gl.GenFramebuffer(), gl.GenRenderbuffer());
        gl.BindFramebuffer(GLEnum.Framebuffer, _framebuffer);
        if (!isNew)
            return;

        gl.BindRenderbuffer(GLEnum.Renderbuffer, _depthAndStencil);
        gl.RenderbufferStorage(GLEnum.Renderbuffer, GLEnum.Depth24Stencil8, (uint)texture.Width, (uint)texture.Height);
        gl.FramebufferRenderbuffer(GLEnum.Framebuffer, GLEnum.DepthStencilAttachment, GLEnum.Renderbuffer, _depthAndStencil);
        gl.FramebufferTexture2D(GLEnum.Framebuffer, GLEnum.ColorAttachment0, GLEnum.Texture2D, Handle, 0);
        gpu.Clear(Color.Clear, depthAndStencil: true);
    }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Free();
    }

    private void Free()
    {
        if (gpu.IsAbandoned)
            return;
        Count(0);
        gpu.Gl.DeleteTexture(Handle);
        gpu.Gl.DeleteFramebuffer(_framebuffer);
        gpu.Gl.DeleteRenderbuffer(_depthAndStencil);
        gpu.Textures.Forget(Handle);
    }

    private void SendPixels(Texture texture)
    {
        if (texture is { Format: TextureFormat.Astc8x8, StoredPixels.IsEmpty: false } && Texture.Supports(TextureFormat.Astc8x8))
            SendBlocks(texture);
        else
            SendPlain(texture);
        _hasStorage = true;
        Count((long)texture.Width * texture.Height * texture.BytesPerPixel * (texture.HasMipmaps ? 4 : 3) / 3);
        texture.MarkSent();
    }

    private void Count(long bytes)
    {
        Texture.GraphicsBytes += bytes - _bytes;
        Texture.GraphicsCount += Math.Sign(bytes) - Math.Sign(_bytes);
        _bytes = bytes;
    }

    private void SendBlocks(Texture texture)
    {
        (uint width, uint height) = ((uint)texture.Width, (uint)texture.Height);
        uint length = (uint)texture.StoredPixels.Length;
        fixed (byte* blocks = texture.StoredPixels)
            gpu.Gl.CompressedTexImage2D(GLEnum.Texture2D, 0, InternalFormat.CompressedRgbaAstc8x8Khr, width, height, 0, length, blocks);
    }

    private void SendPlain(Texture texture)
    {
        GL gl = gpu.Gl;
        bool isAlpha = texture.Format == TextureFormat.A8;
        GLEnum format = isAlpha ? GLEnum.Red : GLEnum.Rgba;
        gl.PixelStore(GLEnum.UnpackAlignment, 1);
        gl.PixelStore(GLEnum.UnpackRowLength, texture.Width);

        // Without pixels of its own a texture is transparent; the driver would leave whatever lay in that memory.
        ReadOnlySpan<byte> stored = texture.Format == TextureFormat.Astc8x8 ? [] : texture.StoredPixels;
        fixed (byte* pixels = stored.IsEmpty ? new byte[texture.Width * texture.Height * texture.BytesPerPixel] : stored)
        {
            if (_hasStorage && texture.Unsent is var area)
            {
                byte* first = pixels + (area.Bottom * texture.Width + area.Left) * texture.BytesPerPixel;
                (uint width, uint height) = ((uint)area.Width, (uint)area.Height);
                gl.TexSubImage2D(GLEnum.Texture2D, 0, area.Left, area.Bottom, width, height, format, GLEnum.UnsignedByte, first);
            }
            else
            {
                var kept = (int)(isAlpha ? GLEnum.R8 : GLEnum.Rgba8);
                gl.TexImage2D(GLEnum.Texture2D, 0, kept, (uint)texture.Width, (uint)texture.Height, 0, format, GLEnum.UnsignedByte, pixels);
            }
        }

        if (isAlpha && !_hasStorage)
            gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureSwizzleRgba, WhiteWithRedAsAlpha);
        if (texture.HasMipmaps)
            gl.GenerateMipmap(GLEnum.Texture2D);
    }

    private void Set(GLEnum name, GLEnum value) => gpu.Gl.TexParameter(GLEnum.Texture2D, name, (int)value);
}
