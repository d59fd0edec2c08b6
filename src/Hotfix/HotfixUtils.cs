using System.Runtime.CompilerServices;

namespace glib;

/// <summary>Shared argument arrays, and the tests by which a tool or script can tell that a class has no slots.</summary>
[EditorOnlyClass]
public static class HotfixUtils
{
    public static readonly object?[] EmptyObj = [];
    public static readonly object?[] OneObj = new object?[1];
    public static readonly Type[] OneType = new Type[1];
    public static readonly Type[] EmptyType = [];

    [EditorOnlyMethod]
    public static void GetPlatform(out string marc, out string suffix)
    {
        marc = "ANDROID";
        suffix = "android";
    }

    public static bool IsAttributeType(Type type) => type.IsSubclassOf(typeof(Attribute));

    public static bool IsCompilerGenerated(Type type) => HasAnyAttributes(type, typeof(CompilerGeneratedAttribute));

    /// <summary>True when the type or a class around it carries or inherits the attribute.</summary>
    public static bool HasAnyAttributes(Type type, Type attribute) =>
        type.IsDefined(attribute, inherit: true) || (type.DeclaringType is { } outer && HasAnyAttributes(outer, attribute));
}
