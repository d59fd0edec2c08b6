using System.Collections;
using glib;

namespace Client.Tests;

/// <summary>Makes every file take a frame to arrive, until it is disposed. Local files are otherwise there at once.</summary>
public sealed class SlowFiles : IDisposable
{
    private const string Class = nameof(FileRetrieverFactory);
    private const string Method = nameof(FileRetrieverFactory.LoadInRoutine);

    public SlowFiles() => Assert.True(Hotfixer.FixMethod(Class, Method, new Func<string, object, IEnumerator>(LoadLater).Method));

    public void Dispose() => Hotfixer.FixMethod(Class, Method, null);

    private static IEnumerator LoadLater(string url, object onComplete)
    {
        yield return null;
        yield return Hotfixer.CallOriginMethod(Class, Method, null, [url, onComplete]);
    }
}
