/*
 * Keeps a framebuffer with multisampled color and depth-stencil renderbuffers of one size. Drawing
 * goes to Framebuffer, then Resolve copies its color to framebuffer 0. Size and sample count are
 * fixed at construction, so changing either takes a new surface.
 */
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>Stands in for the window while edges are smoothed: a window's own number of samples is fixed when it opens.</summary>
internal sealed class MultisampleSurface : IDisposable
{
    private readonly GL _gl;
    private readonly uint _colors, _depthAndStencil;

    public MultisampleSurface(GL gl, Int2 size, int samples)
    {
        _gl = gl;
        Size = size;
        Framebuffer = gl.GenFramebuffer();
        // Must precede Attach, which attaches to whichever framebuffer is bound. It stays bound
        // when the constructor returns.
        gl.BindFramebuffer(GLEnum.Framebuffer, Framebuffer);
        _colors = Attach(GLEnum.Rgb8, GLEnum.ColorAttachment0);
        _depthAndStencil = Attach(GLEnum.Depth24Stencil8, GLEnum.DepthStencilAttachment);

        uint Attach(GLEnum format, GLEnum place)
        {
            uint buffer = gl.GenRenderbuffer();
            gl.BindRenderbuffer(GLEnum.Renderbuffer, buffer);
            // Both buffers get the same sample count, without which the framebuffer would be
            // incomplete.
            gl.RenderbufferStorageMultisample(GLEnum.Renderbuffer, (uint)samples, format, (uint)size.X, (uint)size.Y);
            gl.FramebufferRenderbuffer(GLEnum.Framebuffer, place, GLEnum.Renderbuffer, buffer);
            return buffer;
        }
    }

    public Int2 Size { get; }

    public uint Framebuffer { get; }

    /// <summary>Writes the mean of each pixel's samples into the window.</summary>
    public void Resolve()
    {
        _gl.BindFramebuffer(GLEnum.ReadFramebuffer, Framebuffer);
        _gl.BindFramebuffer(GLEnum.DrawFramebuffer, 0);
        // The rectangles are equal because OpenGL refuses to scale a multisampled blit.
        // Framebuffer 0 stays bound for drawing afterwards.
        _gl.BlitFramebuffer(0, 0, Size.X, Size.Y, 0, 0, Size.X, Size.Y, ClearBufferMask.ColorBufferBit, GLEnum.Nearest);
    }

    public void Dispose()
    {
        _gl.DeleteFramebuffer(Framebuffer);
        _gl.DeleteRenderbuffer(_colors);
        _gl.DeleteRenderbuffer(_depthAndStencil);
    }
}
