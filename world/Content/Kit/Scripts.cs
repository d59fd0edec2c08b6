using System.Reflection;
using System.Runtime.CompilerServices;

namespace Velquin.Content;

/// <summary>Joins templates and the classes of script modules.</summary>
[Helper]
public static class Scripts
{
    private static readonly ConditionalWeakTable<object, IlBehaviourAdapter> HostOf = [];

    /// <summary>
    /// Lets a script of that class drive the object. The one given never runs: what its fields hold, be it objects of the template or
    /// other hosted scripts, is what the real one will find in them.
    /// </summary>
    public static T DrivenBy<T>(this Component widget, T script) where T : class
    {
        var host = widget.Add<IlBehaviourAdapter>();
        host.BehaviourClass = typeof(T).FullName;
        foreach (var field in typeof(T).GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
        {
            if (field.GetValue(script) is not { } value)
                continue;
            host.RefDic!.Add(field.Name, value as EngineObject ?? HostOf.GetValue(value, _ =>
                throw new ContentException($"{typeof(T).Name}.{field.Name} holds neither an object of the template nor a hosted script")));
        }
        HostOf.Add(script, host);
        return script;
    }
}
