using System.Runtime.InteropServices;

namespace Engine.Platform;

/// <summary>Tells the C library's allocator when to give memory back. Where it has no such calls, nothing happens.</summary>
internal static unsafe class NativeHeap
{
    private const int TrimThreshold = -1;

    /// <summary>
    /// Software OpenGL frees megabytes after every draw; handing them back to the system costs 8 ms a frame in page faults.
    /// </summary>
    public static void KeepFreedMemory()
    {
        if (Find("mallopt") is { } mallopt)
            ((delegate* unmanaged<int, int, int>)mallopt)(TrimThreshold, 256 << 20);
    }

    /// <summary>Hands back what is free now. Any thread.</summary>
    public static void Trim()
    {
        if (Find("malloc_trim") is { } trim)
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }

    private static nint? Find(string name) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out nint call) ? call : null;
}
