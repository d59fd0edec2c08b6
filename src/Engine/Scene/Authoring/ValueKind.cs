namespace Engine.Scene;

/// <summary>The kinds of value that are copied and saved.</summary>
internal enum ValueKind
{
    /// <summary>Run-time state: callbacks, dictionaries, interfaces, unmarked classes.</summary>
    None,

    /// <summary>Numbers, texts, vectors, curves: whatever two owners can share without noticing.</summary>
    Simple,

    /// <summary>A scene object, a component or an asset.</summary>
    Reference,

    Signal,

    /// <summary>An array or a list.</summary>
    List,

    /// <summary>A plain class or struct marked <see cref="AuthoredAttribute"/>.</summary>
    Record,
}
