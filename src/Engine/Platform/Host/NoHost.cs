/*
 * Refuses calls by throwing an exception that names the class and the member asked for, a field
 * counting as a member too. The two void calls pass through their generic twins, so they raise as
 * well.
 */
namespace Engine.Platform;

/// <summary>The bridge of a program that no app hosts: every call raises <see cref="HostMissingException"/>.</summary>
public sealed class NoHost : IHostBridge
{
    public static NoHost Instance { get; } = new();

    private NoHost()
    {
    }

    /// <summary>
    /// The field takes the member's place in the message, and no default value is ever returned.
    /// </summary>
    public T GetStatic<T>(string className, string field) => throw new HostMissingException(className, field);

    public T GetField<T>(HostObject target, string field) => throw new HostMissingException(target.ClassName, field);

    /// <summary>
    /// The arguments are dropped, so none of them can reach the exception.
    /// </summary>
    public void CallStatic(string className, string method, params object?[] arguments) => CallStatic<object>(className, method);

    public T CallStatic<T>(string className, string method, params object?[] arguments) =>
        throw new HostMissingException(className, method);

    public void Call(HostObject target, string method, params object?[] arguments) => Call<object>(target, method);

    public T Call<T>(HostObject target, string method, params object?[] arguments) =>
        throw new HostMissingException(target.ClassName, method);

    public HostObject New(string className, params object?[] arguments) => throw new HostMissingException(className, "new");
}
