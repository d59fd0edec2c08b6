namespace Engine.Graphics;

/// <summary>
/// A texture that cameras draw into. Its pixels live in graphics memory only; <see cref="Texture.ReadPixels"/> fetches them.
/// What is drawn into a transparent target ends up multiplied by its alpha, and too dark when shown: keep targets opaque.
/// </summary>
public sealed class RenderTarget(int width, int height, int depthBits = 0, bool mipmaps = false)
    : Texture(width, height, TextureFormat.Rgba32, mipmaps, null)
{
    /// <summary>The target that <see cref="Texture.ReadPixels"/> reads; null is the window.</summary>
    public static RenderTarget? Active { get; set; }

    /// <summary>As asked for. Every target has a depth and stencil buffer all the same, since masks need one.</summary>
    public int DepthBits { get; } = depthBits;

    /// <summary>A target for a short use; <see cref="Release"/> it afterwards.</summary>
    public static RenderTarget Temporary(int width, int height, int depthBits = 0) => new(width, height, depthBits) { Name = "Temporary" };

    /// <summary>Stretches a texture over a whole target in place of what was there, through a material's shader if one is given.</summary>
    public static void Copy(Texture from, RenderTarget to, Material? material = null) => Picture.Copy(from, to, material);

    /// <summary>
    /// Takes over the window's picture, corner on corner, and makes the mipmaps anew. Nothing passes through memory, and without graphics
    /// nothing is copied.
    /// </summary>
    public void CopyWindow() => Picture.CopyWindow(this);

    /// <summary>Frees the graphics memory. The target can be drawn into again, and starts transparent.</summary>
    public void Release()
    {
        if (Active == this)
            Active = null;
        ReleaseResources();
    }
}
