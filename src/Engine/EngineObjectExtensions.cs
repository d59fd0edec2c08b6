namespace Engine;

/// <summary>For references that may be null or destroyed.</summary>
public static class EngineObjectExtensions
{
    /// <summary>Null in place of a destroyed object, for <c>?.</c>, <c>??</c> and patterns, which do not see destruction.</summary>
    public static T? OrNull<T>(this T? value)
        where T : EngineObject => value == null ? null : value;
}
