using System.Reflection;

namespace glib;

/// <summary>Finds classes by name, and their slots in the places where the weaver puts them.</summary>
[EditorOnlyClass]
internal static class SlotFinder
{
    private const string StubClass = "__HotfixStubs";
    private const string HolderClass = "__Hotfix";
    private const BindingFlags SlotFlags = BindingFlags.Static | BindingFlags.NonPublic;

    /// <summary>Takes reflection names, so <c>Pool`1[System.String]</c> reaches the slots of one closed generic class.</summary>
    public static Type? FindClass(string fullName)
    {
        try
        {
            return Type.GetType(fullName, FindAssembly, (assembly, name, _) => assembly?.GetType(name) ?? FindAnywhere(name));
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException)
        {
            // Type arguments that do not fit the class.
            return null;
        }
    }

    public static FieldInfo? FindSlot(Type type, string name)
    {
        if (type.ContainsGenericParameters)
            return null;

        FieldInfo? field = type.GetField(name, SlotFlags) ?? HolderOf(type)?.GetField(name, SlotFlags);
        return field?.FieldType == typeof(DelegateBridge) ? field : null;
    }

    private static Type? HolderOf(Type type)
    {
        Type? holder = type.GetNestedType(HolderClass, BindingFlags.NonPublic);
        return holder is { IsGenericTypeDefinition: true } ? holder.MakeGenericType(type.GenericTypeArguments) : holder;
    }

    private static Assembly? FindAssembly(AssemblyName name) =>
        AppDomain.CurrentDomain.GetAssemblies().LastOrDefault(assembly => assembly.GetName().Name == name.Name);

    /// <summary>The program's own classes come first; among the others the newest wins, as a reloaded script module must.</summary>
    private static Type? FindAnywhere(string name)
    {
        Type[] found = [.. AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(name)).OfType<Type>()];
        return found.FirstOrDefault(type => type.Assembly.GetType(StubClass) != null) ?? found.LastOrDefault();
    }
}
