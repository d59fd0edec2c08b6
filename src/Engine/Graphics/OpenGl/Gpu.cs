/*
 * Draws batched geometry through OpenGL into a window or into render targets. A picture begins
 * with BeginPicture, which readies and clears the window's surface, goes on with calls to Draw and
 * Copy, and ends with Present. Draw and Copy each bind their surface first, then let Use find the
 * program and set blending, stencil, depth and culling for a batch, before the main textures are
 * set and the mesh is drawn. Batches that continue another reuse its program and state and change
 * main textures alone. Once the window is gone, Abandon keeps later clean-up away from the dead
 * context.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Platform;
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>Draws batches with the OpenGL context of one window, and owns all that lives in that context.</summary>
internal sealed class Gpu
{
    private const int ClipPlanes = 4;

    private readonly Window _window;
    private readonly GpuMesh _scene, _wholeTarget;
    /// <summary>
    /// Null while anti-aliasing is off; the window's own framebuffer, number 0, is then drawn into
    /// directly.
    /// </summary>
    private MultisampleSurface? _multisampled;

    public Gpu(Window window)
    {
        _window = window;
        Gl = window.Gl;
        Textures = new TextureUnits(this);
        Programs = new ProgramStore(this);
        // Reads the shared vertices whichever list is passed to Draw, so the index ranges of that
        // list's batches must refer to them.
        _scene = new GpuMesh(Gl, DrawList.Shared.Vertices);
        _wholeTarget = new GpuMesh(Gl, WholeTargetQuad());

        // In software a draw call is cheap, while every pixel pays for the choice among textures.
        string chip = Gl.GetStringS(StringName.Renderer) ?? "";
        bool isSoftware = chip.Contains("llvmpipe") || chip.Contains("softpipe") || chip.Contains("Software");
        DrawList.Shared.Batches.Units = isSoftware ? 1 : Textures.Count;
        Texture.SetSupported(TextureFormat.Astc8x8, Gl.IsExtensionPresent("GL_KHR_texture_compression_astc_ldr"));
        // MeshBuilder's upright quads go bottom left, top left, top right, which is clockwise with
        // y pointing up, so they count as front faces.
        Gl.FrontFace(FrontFaceDirection.CW);
        // Equal depth passes, so of two surfaces at the same depth the later one is drawn over the
        // earlier.
        Gl.DepthFunc(DepthFunction.Lequal);
    }

    public GL Gl { get; }

    public TextureUnits Textures { get; }

    public ProgramStore Programs { get; }

    /// <summary>Whether the window has closed, and taken with it all that lived in its context.</summary>
    public bool IsAbandoned { get; private set; }

    /// <summary>Since <see cref="BeginPicture"/>.</summary>
    public int DrawCalls { get; private set; }

    /// <summary>Whether the window's pixels are left as they are. All else happens: uploads, programs, drawing into targets.</summary>
    public bool SparesWindow { get; set; }

    /// <summary>
    /// GpuTexture.Free does nothing once IsAbandoned is set, so textures no longer subtract their
    /// share from the totals. That is why both are set to zero here.
    /// </summary>
    public void Abandon()
    {
        IsAbandoned = true;
        Texture.GraphicsBytes = 0;
        Texture.GraphicsCount = 0;
        Texture.SetSupported(TextureFormat.Astc8x8, false);
    }

    public void BeginPicture()
    {
        DrawCalls = 0;
        Int2? multisampledSize = Screen.AntiAliasing > 0 ? new Int2(_window.Width, _window.Height) : null;
        // Two nulls are equal, so nothing happens while anti-aliasing stays off. A window that
        // goes from 800x600 to 1024x768, or a switch between on and off, disposes the old surface
        // first.
        if (multisampledSize != _multisampled?.Size)
        {
            _multisampled?.Dispose();
            _multisampled = multisampledSize is { } size ? new MultisampleSurface(Gl, size, Screen.AntiAliasing) : null;
        }
        BindSurface(null);
        if (!SparesWindow)
            Clear(Color.Black, depthAndStencil: false);
    }

    public void Present()
    {
        // Multisampled pixels reach the window's own framebuffer through this step, so it has to
        // come before the buffers are presented.
        BindFinishedPicture();
        _window.Present();
    }

    /// <summary>Draws what a camera sees, or without one the overlay.</summary>
    public void Draw(DrawList list, Camera? camera, in Matrix4x4 worldToClip)
    {
        if (camera?.Target is { IsDestroyed: true })
            return;

        BindSurface(camera?.Target);
        // The overlay, which has no camera, keeps the colours already drawn beneath it.
        ClearMode mode = camera?.ClearMode ?? ClearMode.DepthOnly;
        // Sparing applies to the window alone; a camera with a target still clears and draws
        // there.
        bool paints = !SparesWindow || camera?.Target is not null;
        // A replacement shader may need depth although the batches' own shaders do not, so it
        // counts as a use.
        bool usesDepthOrStencil = list.Batches.UsesDepthOrStencil || camera is { HasReplacement: true };
        if (paints)
            Clear(mode == ClearMode.Color ? camera!.Background : null, mode != ClearMode.Nothing && usesDepthOrStencil);
        _scene.Bind();

        GpuProgram? program = null;
        foreach (ref readonly Batch batch in list.Batches.All)
        {
            // A continuing batch inherits the program, null included: if the first batch is unseen
            // or cannot be drawn, those that continue it are skipped too.
            if (!batch.Continues)
            {
                // A batch with a space lets that space decide. Others go by the camera's layer
                // mask, and without a camera they are not drawn.
                bool isSeen = batch.State.Space?.IsDrawnBy(camera) ?? camera?.LayerMask.Contains(batch.State.SceneLayer) ?? false;
                Shader? shader = camera is null ? batch.Material.Shader : camera.ShaderInPlaceOf(batch.Material.Shader!);
                program = isSeen && shader is not null ? Use(batch, shader, _scene, worldToClip, shader.Source.Blend) : null;
            }
            if (program is null)
                continue;
            // Set even when nothing is painted, so that the texture work still happens; DrawCalls
            // counts such batches as well.
            program.SetMainTextures(list.Batches.TexturesOf(batch));
            if (paints)
                _scene.Draw(batch.FirstIndex, batch.IndexCount);
            DrawCalls++;
        }
    }

    /// <summary>Does what the first batch with this material and texture would have to do.</summary>
    public void Preload(Material? material, Texture? mainTexture)
    {
        if (material?.Shader is { } shader)
            Programs.Find(shader, new ShaderVariant(material.KeywordBits, TextureBits: 0, IsClipped: false, IsMask: false));
        // OfType drops nulls, such as an absent main texture. Unit 0 serves for all of them
        // because nothing is drawn here.
        foreach (Texture texture in (material?.Textures.Values ?? []).Append(mainTexture).OfType<Texture>())
            Textures.Bind(0, texture);
    }

    public void Copy(Texture from, RenderTarget to, Material material)
    {
        if (to.IsDestroyed)
            return;
        BindSurface(to);
        _wholeTarget.Bind();
        // One texture gives zero texture bits in Use, and the default state has no space, so the
        // quad's corners go through identity matrices.
        var batch = new Batch(default, material, null, 0, 0) { TextureCount = 1 };
        if (Use(batch, material.Shader!, _wholeTarget, Matrix4x4.Identity, BlendMode.None) is { } program)
        {
            program.SetMainTextures([from]);
            _wholeTarget.Draw(0, 6);
        }
    }

    public void CopyWindow(RenderTarget to)
    {
        if (to.IsDestroyed)
            return;

        // As a surface, which is cleared when it is first bound.
        BindSurface(to);
        // The order matters: BindSurface has put the target's texture on unit 0, and this makes
        // the window the framebuffer that is read. The copy below writes to the texture of the
        // active unit.
        BindFinishedPicture();
        Gl.ActiveTexture(TextureUnit.Texture0);
        (uint width, uint height) = ((uint)Math.Min(to.Width, _window.Width), (uint)Math.Min(to.Height, _window.Height));
        // Copies the shared lower left part. With a 512x512 target and a 1920x400 window that is
        // 512x400, and the upper 112 rows keep what they held.
        Gl.CopyTexSubImage2D(GLEnum.Texture2D, 0, 0, 0, 0, 0, width, height);
        if (to.HasMipmaps)
            Gl.GenerateMipmap(GLEnum.Texture2D);
    }

    public Color32[] Read(RenderTarget? source, PixelArea area)
    {
        if (source is null)
            BindFinishedPicture();
        else
            BindSurface(source);
        var colors = new Color32[area.Width * area.Height];
        Span<byte> bytes = MemoryMarshal.AsBytes(colors.AsSpan());
        // Rows arrive from the bottom up, so the first colour is the lower left pixel of the area.
        Gl.ReadPixels(area.Left, area.Bottom, (uint)area.Width, (uint)area.Height, GLEnum.Rgba, GLEnum.UnsignedByte, bytes);

        // A window is opaque, whether or not the driver gave it an alpha channel.
        for (int i = 0; source is null && i < colors.Length; i++)
            colors[i].A = 255;
        return colors;
    }

    public void Clear(Color? color, bool depthAndStencil)
    {
        ClearBufferMask buffers = depthAndStencil ? ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit : 0;
        if (color is var (red, green, blue, alpha))
        {
            // Clearing obeys the colour mask, which a mask batch may have left off.
            Gl.ColorMask(true, true, true, true);
            Gl.ClearColor(red, green, blue, alpha);
            buffers |= ClearBufferMask.ColorBufferBit;
        }
        if (buffers != 0)
            Gl.Clear(buffers);
    }

    private static VertexStreams WholeTargetQuad()
    {
        var quad = new MeshBuilder();
        // These corners already span clip space from -1 to 1, so identity matrices make the quad
        // fill any target.
        quad.AddQuad(-Vector2.One, Vector2.One, Color32.White, Vector2.Zero, Vector2.One);
        var streams = new VertexStreams();
        streams.Append(quad.Vertices, quad.Indices, opacity: 1, unit: 0, withExtras: true);
        streams.Mover().Move(0, quad.VertexCount, Matrix4x4.Identity, Vector4.Zero);
        return streams;
    }

    private void BindFinishedPicture()
    {
        _multisampled?.Resolve();
        Gl.BindFramebuffer(GLEnum.Framebuffer, 0);
    }

    /// <summary>
    /// Sets framebuffer and viewport together, since surfaces differ in size. A target also ends up
    /// on texture unit 0, which CopyWindow relies on.
    /// </summary>
    private void BindSurface(RenderTarget? target)
    {
        if (target is null)
            Gl.BindFramebuffer(GLEnum.Framebuffer, _multisampled?.Framebuffer ?? 0);
        else
            Textures.Bind(0, target).BindFramebuffer(target);
        Gl.Viewport(0, 0, (uint)(target?.Width ?? _window.Width), (uint)(target?.Height ?? _window.Height));
    }

    /// <summary>Sets all the state that a batch needs but its main textures; null when it cannot be drawn.</summary>
    private GpuProgram? Use(in Batch batch, Shader shader, GpuMesh mesh, in Matrix4x4 worldToClip, BlendMode blend)
    {
        DrawState state = batch.State;
        // Keyword bits belong to the material's own shader, so a replacement gets none. The
        // texture count is rounded up to a power of two and kept as its exponent: 1 gives 0, 3
        // gives 2, 5 gives 3.
        var variant = new ShaderVariant(
            shader == batch.Material.Shader ? batch.Material.KeywordBits : 0,
            BitOperations.Log2(BitOperations.RoundUpToPowerOf2((uint)batch.TextureCount)),
            IsClipped: state.Clip is not null && shader.Source.IncludesUi,
            IsMask: state.Stencil != StencilStep.Test);
        Matrix4x4 canvasToWorld = state.Space?.Transform.LocalToWorld ?? Matrix4x4.Identity;
        // A canvas scaled to zero has no inverse, and is skipped like a missing program.
        if (Programs.Find(shader, variant) is not { } program || !Matrix4x4.Invert(canvasToWorld, out Matrix4x4 worldToCanvas))
            return null;

        program.Use(batch, worldToCanvas, canvasToWorld * worldToClip);
        mesh.SendsExtras = shader.Source.ReadsExtras;
        SetBlend(blend);
        SetStencil(state);
        // A copy ignores depth, or values left in the target could reject its quad.
        Switch(EnableCap.DepthTest, shader.Source.UsesDepth && mesh == _scene);
        Switch(EnableCap.CullFace, shader.Source.CullsBackFaces);
        for (int plane = 0; plane < ClipPlanes; plane++)
            Switch(EnableCap.ClipDistance0 + plane, variant.IsClipped);
        return program;
    }

    /// <summary>
    /// Multiply yields own * beneath + beneath * (1 - alpha): an opaque 0.5 over 0.8 gives 0.4. For
    /// alpha, 0.5 over 0.5 gives 0.75.
    /// </summary>
    private void SetBlend(BlendMode blend)
    {
        Switch(EnableCap.Blend, blend != BlendMode.None);
        (GLEnum own, GLEnum beneath) = blend switch
        {
            BlendMode.Add => (GLEnum.SrcAlpha, GLEnum.One),
            BlendMode.Multiply => (GLEnum.DstColor, GLEnum.OneMinusSrcAlpha),
            _ => (GLEnum.SrcAlpha, GLEnum.OneMinusSrcAlpha),
        };

        // Alpha adds up as coverage does, so that a target shows how opaque it has become.
        Gl.BlendFuncSeparate(own, beneath, GLEnum.One, GLEnum.OneMinusSrcAlpha);
    }

    /// <summary>
    /// Masks nest by counting. At depth 0, Raise turns 0 into 1 where the mask lies, content at
    /// depth 1 passes where the stencil equals 1, and Lower at depth 0 matches that 1 and turns it
    /// back into 0. Raise and Lower write no colour. Content at depth 0 needs no test.
    /// </summary>
    private void SetStencil(in DrawState state)
    {
        bool paints = state.Stencil == StencilStep.Test;
        Gl.ColorMask(paints, paints, paints, paints);
        Switch(EnableCap.StencilTest, !paints || state.StencilDepth > 0);
        Gl.StencilFunc(GLEnum.Equal, state.StencilDepth + (state.Stencil == StencilStep.Lower ? 1 : 0), 0xFF);
        Gl.StencilOp(GLEnum.Keep, GLEnum.Keep, paints ? GLEnum.Keep : state.Stencil == StencilStep.Raise ? GLEnum.Incr : GLEnum.Decr);
    }

    private void Switch(EnableCap feature, bool on)
    {
        if (on)
            Gl.Enable(feature);
        else
            Gl.Disable(feature);
    }
}
