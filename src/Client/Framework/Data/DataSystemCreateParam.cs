namespace glib;

/// <summary>How a <see cref="GDataSystem"/> is started.</summary>
public struct DataSystemCreateParam
{
    /// <summary>Texts that the keys of typed items must not contain.</summary>
    public string[] PathSeparator;
}
