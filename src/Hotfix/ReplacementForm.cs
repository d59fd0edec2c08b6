using System.Reflection;

namespace glib;

/// <summary>Compares a replacement's parameters with what it will be handed, which reflection does only when it is called.</summary>
[EditorOnlyClass]
internal static class ReplacementForm
{
    /// <summary>The parameters on both sides where they do not fit; null when the replacement can be called.</summary>
    public static string? MistakeIn(MethodInfo replacement, Type type, string operation)
    {
        const BindingFlags Any = Hotfixer.CommonBindingFlags;
        MethodBase[] operations = [.. type.GetMethods(Any), .. type.GetConstructors(Any)];
        Type[][] handed = [.. operations.Where(method => IsNamed(method, operation)).Select(ArgumentsOf)];
        return handed is [] || TakesList(replacement) || Array.Exists(handed, arguments => Takes(replacement, arguments))
            ? null
            : $"HotFix:{type.Name}.{operation} hands over ({string.Join<Type>(", ", handed[0])}), "
                + $"which its replacement in {replacement.DeclaringType} cannot take: {replacement}";
    }

    /// <summary>An overload is named with its number.</summary>
    private static bool IsNamed(MethodBase method, string operation)
    {
        string name = method.IsConstructor ? "ctor" : method.Name;
        return operation.StartsWith(name, StringComparison.Ordinal)
            && (operation.Length == name.Length || operation[name.Length] == '_' && int.TryParse(operation.AsSpan(name.Length + 1), out _));
    }

    private static bool TakesList(MethodInfo replacement) =>
        replacement.GetParameters() is [var only] && only.ParameterType == typeof(List<object>);

    private static bool Takes(MethodInfo replacement, Type[] arguments) => replacement.IsStatic
        && Type.DefaultBinder.SelectMethod(BindingFlags.Default, [replacement], arguments, modifiers: null) != null;

    private static Type[] ArgumentsOf(MethodBase method)
    {
        IEnumerable<Type> parameters = method.GetParameters().Select(parameter => HandedAs(parameter.ParameterType));
        return [.. method.IsStatic ? parameters : parameters.Prepend(method.DeclaringType!)];
    }

    private static Type HandedAs(Type type)
    {
        if (!type.IsByRef)
            return type;
        Type value = type.GetElementType()!;
        return typeof(RefOutParam<>).MakeGenericType(value is { IsValueType: true, IsByRefLike: false } ? value : typeof(object));
    }
}
