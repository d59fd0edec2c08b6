using System.Collections;

/// <summary>Fetches the whole content of one file from one kind of source, one file at a time.</summary>
public interface IFileRetriever : IDisposable
{
    /// <summary>A routine that calls <paramref name="onComplete"/> once, with (succeeded, error text, bytes), before it ends.</summary>
    IEnumerator RetriveResourceByPath(string resourcePath, bool readWriteCache, Action<bool, string?, byte[]?>? onComplete);
}
