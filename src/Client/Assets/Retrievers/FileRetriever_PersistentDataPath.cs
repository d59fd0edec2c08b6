/*
 * Resolves a path below App.PersistentPath, reads the whole file and reports once through
 * onComplete before the routine ends, without consulting readWriteCache.
 */
using System.Collections;
using Engine.Platform;

/// <summary>Reads a file from the player's folder, in the routine's first step.</summary>
public class FileRetriever_PersistentDataPath : IFileRetriever
{
    private byte[]? _byteBuffer;

    public IEnumerator RetriveResourceByPath(string resourcePath, bool readWriteCache, Action<bool, string?, byte[]?>? onComplete)
    {
        if (Disk.Within(App.PersistentPath, resourcePath) is not { } path || !File.Exists(path))
            onComplete?.Invoke(false, "file not exist", null);
        else if (Disk.Try(path, file => _byteBuffer = File.ReadAllBytes(file)))
            onComplete?.Invoke(true, null, _byteBuffer);
        else
            onComplete?.Invoke(false, "file not readable", null);
        // Makes the method an iterator, so nothing above runs until the routine is first stepped.
        yield break;
    }

    public void Dispose() => _byteBuffer = null;
}
