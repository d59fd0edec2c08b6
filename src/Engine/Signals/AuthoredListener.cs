using System.Reflection;

namespace Engine;

/// <summary>A listener that a template sets up: a public method of a component, called with constant texts and flags.</summary>
public sealed class AuthoredListener(object? target, string method, params object[] arguments)
{
    // Exact, or two texts would fit RunRoutine(string, object), which reaches private methods.
    private const BindingFlags Callable = BindingFlags.Public | BindingFlags.Instance | BindingFlags.ExactBinding;

    private Action? _call;

    public object? Target { get; } = target;
    public string Method { get; } = method;
    public IReadOnlyList<object> Arguments => arguments;

    /// <summary>Whether the target has a public method of that name for these arguments.</summary>
    public bool IsBound => Find() != null;

    /// <summary>The same call on another component, for a copy of the tree.</summary>
    public AuthoredListener On(object? other) => new(other, Method, arguments);

    /// <summary>Calls the method. A failure is logged and goes no further.</summary>
    public void Invoke()
    {
        if (EngineObject.Missing(Target))
            return;
        if (Find() is not { } call)
        {
            GameConsole.Error($"{Target.GetType().FullName} has no public method {Method}({string.Join(", ", arguments)}).", Target);
            return;
        }
        Guarded.Run(call, Target as EngineObject);
    }

    private Action? Find() => _call ??= Bind();

    private Action? Bind()
    {
        if (!arguments.All(argument => argument is string or bool)
            || Target?.GetType().GetMethod(Method, Callable, Type.GetTypeArray(arguments)) is not { } found)
            return null;

        return arguments is [] && found.ReturnType == typeof(void) && !found.ContainsGenericParameters
            ? found.CreateDelegate<Action>(Target)
            : () => found.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }
}
