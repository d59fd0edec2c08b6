using System.Runtime.CompilerServices;
using Protocol;

namespace Velquin.ContentPacker.Authoring;

/// <summary>
/// Wraps a key or path that is saved as a plain value, in a row or a template. Each answers its argument, and fails the build at the
/// caller's line when in the end there is no such thing. All that are missing are told at once.
/// </summary>
public static class Require
{
    public static string Text(string key, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Check(key, SourceLine.OfAuthor(file, line), "text", contents => contents.Texts.Has(key));

    public static uint Row<TRow>(uint id, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) where TRow : IMessage =>
        Check(id, SourceLine.OfAuthor(file, line), $"row of {typeof(TRow).Name}", contents => contents.Tables.Has(typeof(TRow), id));

    public static string Asset(string path, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Check(path, SourceLine.OfAuthor(file, line), "asset", contents => contents.Find(path) is not null);

    private static T Check<T>(T value, SourceLine line, string what, Func<Contents, bool> exists)
    {
        var contents = Catalog.Current;
        contents.Checks.Add((line, () =>
        {
            if (!exists(contents))
                throw new ContentException($"there is no {what} \"{value}\"");
        }));
        return value;
    }
}
