using Mono.Cecil;

namespace Velquin.Weaver;

/// <summary>Small questions about types and members.</summary>
internal static class Metadata
{
    /// <summary>The type without the modifiers that <c>in</c> and <c>init</c> put on it.</summary>
    public static TypeReference Plain(this TypeReference type) => type is IModifierType modified ? modified.ElementType.Plain() : type;

    public static bool IsVoid(this TypeReference type) => type.Plain().MetadataType == MetadataType.Void;

    public static bool IsValue(this TypeReference type) => type.IsValueType || type.IsPrimitive;

    /// <summary>The type with these arguments; without any, the type itself.</summary>
    public static TypeReference Over(this TypeReference type, IEnumerable<TypeReference> arguments)
    {
        var closed = new GenericInstanceType(type);
        foreach (TypeReference argument in arguments)
            closed.GenericArguments.Add(argument);
        return closed.HasGenericArguments ? closed : type;
    }

    public static MethodReference Over(this MethodReference method, TypeReference argument) =>
        new GenericInstanceMethod(method) { GenericArguments = { argument } };

    public static bool Has(this ICustomAttributeProvider member, string attributeName) =>
        member.HasCustomAttributes && member.CustomAttributes.Any(attribute => attribute.AttributeType.Name == attributeName);

    /// <summary>The type and the classes around it, innermost first.</summary>
    public static IEnumerable<TypeDefinition> AndOuterTypes(this TypeDefinition type)
    {
        for (TypeDefinition? current = type; current != null; current = current.DeclaringType)
            yield return current;
    }

    /// <summary>The types that a signature names at any depth: behind arrays, references and pointers, and as type arguments.</summary>
    public static IEnumerable<TypeReference> NamedTypes(this MethodDefinition method)
    {
        var open = new Stack<TypeReference>(method.Parameters.Select(parameter => parameter.ParameterType));
        open.Push(method.ReturnType);
        while (open.TryPop(out TypeReference? type))
        {
            yield return type;
            if (type is TypeSpecification and not FunctionPointerType)
                open.Push(((TypeSpecification)type).ElementType);
            if (type is GenericInstanceType generic)
            {
                foreach (TypeReference argument in generic.GenericArguments)
                    open.Push(argument);
            }
        }
    }
}
