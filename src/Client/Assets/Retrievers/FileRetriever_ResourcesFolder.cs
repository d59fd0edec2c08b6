/*
 * Loads a TextFile through BuiltIn, takes its bytes and reports once through onComplete, without
 * consulting readWriteCache; a failure is logged but carries no error text.
 */
using System.Collections;
using Engine.Assets;
using glib;

/// <summary>Reads a built-in file, named without its extension, in the routine's first step.</summary>
public class FileRetriever_ResourcesFolder : IFileRetriever
{
    private byte[]? _byteBuffer;

    public IEnumerator RetriveResourceByPath(string resourcePath, bool readWriteCache, Action<bool, string?, byte[]?>? onComplete)
    {
        Log.Debug("RetriveResourceByPath From ResourcesFolder:" + resourcePath);
        if (BuiltIn.Load<TextFile>(resourcePath) is not { } file)
        {
            Debug.LogError("ResourcesFolder retrieve failed:" + resourcePath);
            onComplete?.Invoke(false, null, null);
            yield break;
        }

        Log.Debug("ResourcesFolder retrieve succ:" + resourcePath);
        // Taken before the asset is unloaded, so that the callback works from the buffer and not
        // from the file.
        _byteBuffer = file.Bytes;
        BuiltIn.Unload(file);
        onComplete?.Invoke(true, null, _byteBuffer);
    }

    public void Dispose() => _byteBuffer = null;
}
