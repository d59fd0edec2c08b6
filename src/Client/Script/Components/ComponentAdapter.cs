using System.Reflection;
using Engine.Scene;
using glib;

/// <summary>Adds script classes to scene objects and finds them there, whether or not they derive from a component.</summary>
[EditorOnlyClass]
public static class ComponentAdapter
{
    /// <summary>Answers the new component or script object. A plain script object misses the first <c>OnEnabled</c>.</summary>
    public static object AddComponent(SceneObject owner, Type type)
    {
        if (type.IsAssignableTo(typeof(Component)))
            return owner.Add(type);

        ScriptDomain domain = G.HvmManager.IlDomain!;
        object script = domain.Instantiate(type);
        Adaptor carrier = owner.Add<Adaptor>();
        carrier.AppDomain = domain;
        carrier.ILInstance = script;

        // On an active object the engine has run this hook already, while there was nobody to tell.
        if (owner.ActiveInScene)
            carrier.Created();
        return script;
    }

    /// <summary>The script objects of an <see cref="IlBehaviourAdapter"/> are not found this way.</summary>
    public static object? GetComponent(SceneObject owner, Type type) =>
        type.IsAssignableTo(typeof(Component)) ? owner.Get(type) : FindCarrier(owner, type)?.ILInstance;

    internal static Adaptor? FindCarrier(SceneObject owner, Type type) =>
        Array.Find(owner.GetAll<Adaptor>(), carrier => carrier.ILInstance?.GetType() == type);

    /// <summary>Carries a script object that code has added, and also calls its <c>OnFrame</c>.</summary>
    public sealed class Adaptor : ScriptHost
    {
        public override void EachFrame()
        {
            if (FindMethod("OnFrame", 0) is { } method)
                method.Invoke(ILInstance, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
    }
}
