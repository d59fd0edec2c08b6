namespace Velquin.SchemaCompiler;

/// <summary>A fault in a schema file, worded so that the build shows it as an error at that place.</summary>
internal sealed class SchemaException(string place, string problem) : Exception($"{place}: error SCHEMA: {problem}");
