using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Platform;

/// <summary>What the machine has to offer.</summary>
public static class Device
{
    private const GetPName DedicatedVideoMemory = (GetPName)0x9047;

    private static int? _graphicsMemory;

    public static string Model { get; set; } = $"{RuntimeInformation.OSDescription} ({RuntimeInformation.OSArchitecture})";

    /// <summary>Main memory in megabytes.</summary>
    public static int Memory { get; set; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Graphics memory in megabytes. A chip that does not tell is taken to share a quarter of the main memory.</summary>
    public static int GraphicsMemory
    {
        get => _graphicsMemory ?? AskGraphicsMemory() ?? Memory / 4;
        set => _graphicsMemory = value;
    }

    public static int Processors { get; set; } = Environment.ProcessorCount;

    /// <summary>Drawing into textures is part of OpenGL 3.3.</summary>
    public static bool SupportsImageEffects { get; set; } = true;

    /// <summary>Where <see cref="Acceleration"/> comes from. A desktop stands upright and still.</summary>
    public static Func<Vector3> AccelerationSource { get; set; } = () => -Vector3.UnitY;

    /// <summary>In units of the earth's gravity.</summary>
    public static Vector3 Acceleration => AccelerationSource();

    private static int? AskGraphicsMemory() => Window.Current?.Gl is { } gl && gl.IsExtensionPresent("GL_NVX_gpu_memory_info")
        && gl.GetInteger(DedicatedVideoMemory) is > 0 and var kilobytes ? kilobytes >> 10 : null;
}
