using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Engine.Assets;

/// <summary>
/// The few threads that decode assets. Parsing leaves half a megabyte of pooled buffers with each thread that has ever done it, so on
/// the thread pool memory would grow with every thread that joins.
/// </summary>
internal static class DecodingThreads
{
    private const int Count = 3;

    private static readonly BlockingCollection<Action> Jobs = [];

    static DecodingThreads()
    {
        for (int i = 0; i < Count; i++)
            new Thread(Serve) { Name = "Decoding", IsBackground = true }.UnsafeStart();
    }

    /// <param name="job">Must not throw.</param>
    public static void Start(Action job) => Jobs.Add(job);

    private static void Serve()
    {
        while (true)
            RunNext();
    }

    // A method of its own, so that a waiting thread holds nothing of its last job.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void RunNext() => Jobs.Take()();
}
