using System.Reflection;

namespace glib;

/// <summary>Compares a replacement with the calls that it will get, which reflection does only when they come.</summary>
[EditorOnlyClass]
internal static class ReplacementForm
{
    /// <summary>What does not fit, with both sides; null when the replacement can stand in.</summary>
    public static string? MistakeIn(MethodInfo replacement, Type type, string operation)
    {
        const BindingFlags Any = Hotfixer.CommonBindingFlags;
        MethodBase[] operations = [.. type.GetMethods(Any), .. type.GetConstructors(Any)];
        MethodBase[] named = Array.FindAll(operations, method => IsNamed(method, operation));
        if (named is [])
            return null;
        if (!replacement.IsStatic)
            return Tell("needs a static replacement");

        MethodBase[] taken = Array.FindAll(named, method => TakesList(replacement) || Takes(replacement, ArgumentsOf(method)));
        if (taken is [])
            return Tell($"hands over ({string.Join<Type>(", ", ArgumentsOf(named[0]))}), which its replacement cannot take");
        return Array.Exists(taken, method => CanAnswer(replacement, method))
            ? null
            : Tell($"answers with {AnswerOf(taken[0])}, which its replacement does not");

        string Tell(string mistake) => $"HotFix:{type.Name}.{operation} {mistake}: {replacement} in {replacement.DeclaringType}";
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

    private static bool Takes(MethodInfo replacement, Type[] arguments) =>
        Type.DefaultBinder.SelectMethod(BindingFlags.Default, [replacement], arguments, modifiers: null) != null;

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

    private static Type AnswerOf(MethodBase method) => (method as MethodInfo)?.ReturnType ?? typeof(void);

    /// <summary>A replacement that promises less, such as any object, may still answer with the right one.</summary>
    private static bool CanAnswer(MethodInfo replacement, MethodBase method)
    {
        (Type given, Type wanted) = (Boxed(replacement.ReturnType), Boxed(AnswerOf(method)));
        return wanted == typeof(void) || (given != typeof(void)
            && (wanted.ContainsGenericParameters || wanted.IsAssignableFrom(given) || given.IsAssignableFrom(wanted)));

        // In a box, an enum and its number take each other's place.
        static Type Boxed(Type type) => type.IsEnum ? type.GetEnumUnderlyingType() : type;
    }
}
