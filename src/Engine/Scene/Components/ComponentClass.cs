using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine.Scene;

/// <summary>What is found out once about a class of components.</summary>
internal sealed class ComponentClass
{
    private const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    // Weak, so that knowing a class does not keep its script module loaded.
    private static readonly ConditionalWeakTable<Type, ComponentClass> Known = [];

    private readonly Type _type;
    private readonly Hooks _hooks;

    private ComponentClass(Type type)
    {
        if (!type.IsSubclassOf(typeof(Component)) || type.IsAbstract || type.GetConstructor(Instance, []) is null)
            throw new ArgumentException($"{type} is no component that can be made without arguments.", nameof(type));

        _type = type;
        NeedsRectTransform = type.IsDefined(typeof(NeedsRectTransformAttribute), inherit: true);
        foreach (MethodInfo method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public))
        {
            if (method.IsVirtual && method.DeclaringType != typeof(Component)
                && method.GetBaseDefinition().DeclaringType == typeof(Component) && Enum.TryParse(method.Name, out Hooks hook))
            {
                _hooks |= hook;
            }
        }
    }

    public bool NeedsRectTransform { get; }

    public static ComponentClass Of(Type type) => Known.GetValue(type, static unknown => new ComponentClass(unknown));

    public Component Construct(SceneObject owner)
    {
        // Unlike a constructor's invoker, the activator compiles nothing at a class's first use.
        var component = (Component)Activator.CreateInstance(_type, Instance | BindingFlags.DoNotWrapExceptions, null, null, null)!;
        component.AttachTo(owner, _hooks);
        return component;
    }
}
