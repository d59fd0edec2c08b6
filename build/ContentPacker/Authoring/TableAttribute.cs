using System.Runtime.CompilerServices;

namespace Velquin.ContentPacker.Authoring;

/// <summary>
/// Marks a static method that answers rows of a table, which is named after their class. Several methods may add to one table.
/// </summary>
/// <param name="key">The field that tells rows apart and by which the client indexes them; empty for a table that is only a list.</param>
public sealed class TableAttribute(string key = "Id", [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    : SourceAttribute(file, line)
{
    public string Key => key;
}
