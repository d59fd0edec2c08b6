using System.Runtime.CompilerServices;

namespace Velquin.ContentPacker.Authoring;

/// <summary>Marks a static method that adds to the <see cref="Catalog"/>. It runs after the art is drawn and before any template.</summary>
public sealed class AssetsAttribute([CallerFilePath] string file = "", [CallerLineNumber] int line = 0) : SourceAttribute(file, line);
