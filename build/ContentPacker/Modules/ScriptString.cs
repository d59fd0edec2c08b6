namespace Velquin.ContentPacker.Modules;

/// <summary>A constant string in the code of a script module.</summary>
/// <param name="IsTextKey">Whether it is handed to <see cref="Language.GetText"/>.</param>
internal readonly record struct ScriptString(string Value, bool IsTextKey, SourceLine Line);
