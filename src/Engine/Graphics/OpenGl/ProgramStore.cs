using System.Text;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>
/// What a shader is compiled for. Software drawing pays for every branch, so each batch gets the plainest form that serves.
/// </summary>
/// <param name="Keywords">One bit for each keyword of the shader.</param>
/// <param name="TextureBits">There are two to the power of this main textures.</param>
internal readonly record struct ShaderVariant(int Keywords, int TextureBits, bool IsClipped, bool IsMask);

/// <summary>
/// Compiles the variants of shaders when they are first needed. A shader that fails is logged once, with its file and line.
/// </summary>
internal sealed partial class ProgramStore(Gpu gpu)
{
    private readonly Dictionary<(ShaderSource, ShaderVariant), GpuProgram?> _programs = [];
    private readonly HashSet<ShaderSource> _reported = [];

    public GpuProgram? Find(Shader shader, ShaderVariant variant)
    {
        if (!_programs.TryGetValue((shader.Source, variant), out GpuProgram? program))
            _programs[(shader.Source, variant)] = program = Build(shader, variant);
        return program;
    }

    private static string Defines(ShaderSource source, ShaderVariant variant)
    {
        var text = new StringBuilder($"#define TEXTURES {1 << variant.TextureBits}\n#define MORE_TEXTURE_CASES");
        for (int unit = 1; unit < 1 << variant.TextureBits; unit++)
            text.Append($" case {unit}: return textureGrad(_MoreTex[{unit - 1}], at, across, up);");
        text.Append('\n').Append(variant.IsClipped ? "#define CLIPPED\n" : "").Append(variant.IsMask ? "#define MASKING\n" : "");
        text.Append(source.Blend == BlendMode.Multiply ? "#define MULTIPLYING\n" : "");
        foreach (string keyword in source.Keywords.Where((_, bit) => (variant.Keywords >> bit & 1) != 0))
            text.Append($"#define {keyword}\n");
        return text.ToString();
    }

    // Drivers begin a complaint with "0:12(3):", "ERROR: 0:12:" or "0(12) :".
    [GeneratedRegex(@"^(?:ERROR: )?\d+[:(](?<line>\d+)\)?(?:\(\d+\))? ?: *(?<text>.*)$", RegexOptions.Multiline)]
    private static partial Regex Complaint();

    private GpuProgram? Build(Shader shader, ShaderVariant variant)
    {
        (GL gl, ShaderSource source) = (gpu.Gl, shader.Source);
        string defines = Defines(source, variant);
        uint program = gl.CreateProgram();
        string? fault = Attach(program, ShaderType.VertexShader, source.VertexProgram(defines))
            ?? Attach(program, ShaderType.FragmentShader, source.FragmentProgram(defines))
            ?? Link(program);
        if (fault is null)
            return new GpuProgram(gpu, program, source, 1 << variant.TextureBits);

        gl.DeleteProgram(program);
        if (_reported.Add(source))
        {
            string what = Complaint().Match(fault) is { Success: true, Groups: var parts }
                ? $"({parts["line"]}): {parts["text"]}"
                : $": {fault.ReplaceLineEndings(" ")}";
            GameConsole.Error($"{source.File}{what.TrimEnd()} (the shader \"{source.Name}\" does not compile)", shader);
        }
        return null;
    }

    private string? Attach(uint program, ShaderType kind, string text)
    {
        GL gl = gpu.Gl;
        uint part = gl.CreateShader(kind);
        gl.ShaderSource(part, text);
        gl.CompileShader(part);
        string? fault = gl.GetShader(part, GLEnum.CompileStatus) == 0 ? gl.GetShaderInfoLog(part) : null;
        gl.AttachShader(program, part);
        gl.DeleteShader(part);
        return fault;
    }

    private string? Link(uint program)
    {
        gpu.Gl.LinkProgram(program);
        return gpu.Gl.GetProgram(program, GLEnum.LinkStatus) == 0 ? gpu.Gl.GetProgramInfoLog(program) : null;
    }
}
