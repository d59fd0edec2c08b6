using Mono.Cecil;

namespace Velquin.Weaver;

/// <summary>One value that a forwarded call hands over. <paramref name="Type"/> is its own type, also when it goes by reference.</summary>
internal sealed record Argument(TypeReference Type, Passing Passing, bool IsParams = false)
{
    public bool ByReference => Passing != Passing.Value;

    public bool ComesBack => Passing is Passing.Ref or Passing.Out;

    /// <summary>The object, for an instance operation, and then the parameters.</summary>
    public static List<Argument> AllOf(MethodDefinition method)
    {
        List<Argument> arguments = method.HasThis ? [new(method.DeclaringType, Passing.Value)] : [];
        foreach (ParameterDefinition parameter in method.Parameters)
        {
            TypeReference type = parameter.ParameterType.Plain();
            arguments.Add(type is ByReferenceType reference
                ? new Argument(reference.ElementType, PassingOf(parameter, method))
                : new Argument(type, Passing.Value, type.IsArray && parameter.Has("ParamArrayAttribute")));
        }
        return arguments;
    }

    // A constructor has set its out parameters by the time its replacement runs, and they must not be reset.
    private static Passing PassingOf(ParameterDefinition parameter, MethodDefinition method) => (parameter.IsIn, parameter.IsOut) switch
    {
        (true, false) => Passing.In,
        (false, true) when !method.IsConstructor => Passing.Out,
        _ => Passing.Ref,
    };
}

internal enum Passing
{
    Value,
    In,
    Ref,
    Out,
}
