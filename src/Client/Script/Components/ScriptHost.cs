using System.Reflection;
using Engine.Scene;
using glib;

/// <summary>A component that carries a plain script object and tells it of its life through methods that are found by name.</summary>
[EditorOnlyClass]
public abstract class ScriptHost : Component
{
    public object? ILInstance { get; set; }

    public ScriptDomain? AppDomain { get; set; }

    public override void Created() => Call("OnCreate");

    public override void Enabled() => Call("OnEnabled");

    public override void FirstFrame() => Call("OnStart");

    public override void Disabled() => Call("OnDisabled");

    public override void Destroying() => Call("OnDestroyed");

    /// <summary>The first script object of exactly that type which was added to the same scene object; its carrier is the answer.</summary>
    public ComponentAdapter.Adaptor? GetComponent(Type scriptType) => ComponentAdapter.FindCarrier(Owner, scriptType);

    public override string ToString() => ILInstance?.ToString() ?? $"{GetType().Name}{InstanceId}";

    /// <summary>Does nothing without a script object, or when its class lacks a method for that many arguments.</summary>
    internal void Call(string methodName, params object?[] arguments)
    {
        if (FindMethod(methodName, arguments.Length) is { } method)
            AppDomain!.Invoke(method, ILInstance, arguments);
    }

    private protected MethodInfo? FindMethod(string name, int parameterCount) =>
        ILInstance == null ? null : AppDomain?.FindMethod(ILInstance.GetType(), name, parameterCount);
}
