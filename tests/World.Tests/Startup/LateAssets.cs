using glib;

namespace World.Tests;

/// <summary>
/// Keeps all assets below a path on their way until it is disposed, which logs an error. The frames of a test wait for files otherwise.
/// </summary>
internal sealed class LateAssets : IDisposable
{
    private static string _held = "";

    public LateAssets(string path)
    {
        _held = path;
        Assert.True(Replace(new Func<GameAssetRequest, bool>(MoveNext).Method));
    }

    public void Dispose() => Replace(null);

    private static bool Replace(System.Reflection.MethodInfo? method) =>
        Hotfixer.FixMethod(nameof(GameAssetRequest), nameof(GameAssetRequest.MoveNext), method);

    private static bool MoveNext(GameAssetRequest request) =>
        request.path.StartsWith(_held, StringComparison.Ordinal)
        || (bool)Hotfixer.CallOriginMethod(nameof(GameAssetRequest), nameof(GameAssetRequest.MoveNext), request, null)!;
}
