using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Assets;

namespace glib;

/// <summary>
/// Holds the script modules of the process, and finds, creates and calls their classes by name. Scripts are ordinary .NET
/// assemblies with the rights of the user, and they stay loaded for good. Any thread.
/// </summary>
[EditorOnlyClass]
public sealed class ScriptDomain
{
    private const BindingFlags Declared = Hotfixer.CommonBindingFlags | BindingFlags.DeclaredOnly;
    private const int AnyCount = -1;

    private readonly ConcurrentDictionary<(Type Type, string Name, int Count), MethodInfo?> _methods = [];
    private readonly ConcurrentDictionary<(Type Type, bool Inherited), FieldInfo[]> _fields = [];
    private readonly ConditionalWeakTable<object, object?> _userData = [];
    private readonly Lock _loading = new();

    // Newest first. Replaced as a whole, so that readers need no lock.
    private volatile Assembly[] _modules = [];

    /// <summary>A module needs what this client lacks, as it was built for a newer one. The player must be told: screens will fail.</summary>
    public bool HasMisfit { get; private set; }

    /// <summary>
    /// Loads the first <paramref name="length"/> bytes as a module; a bad image raises <see cref="BadImageFormatException"/>.
    /// The module sees the program and the modules loaded before it.
    /// </summary>
    public Assembly LoadAssembly(byte[] buffer, int length, byte[]? symbols = null)
    {
        Assembly module = new ModuleContext(this).Load(buffer, length, symbols);
        string name = module.GetName().Name!;
        lock (_loading)
        {
            foreach (Assembly user in _modules.Where(older => older.GetReferencedAssemblies().Any(used => used.Name == name)))
                GameConsole.Warning($"Script module {name} is loaded after {user.GetName().Name}, which will not see this copy.");
            _modules = [module, .. _modules];
            AssetStore.RegisterTypes(module);
        }

        // Better one readable line now than a failure in the middle of a screen.
        foreach (string problem in ModuleCheck.FindProblems(module, buffer, length))
        {
            HasMisfit = true;
            GameConsole.Error($"Script module {name} does not fit this client: {problem}");
        }
        return module;
    }

    /// <summary>Finds script types only; the newest module answers first.</summary>
    public Type? FindType(string? fullName)
    {
        if (string.IsNullOrEmpty(fullName))
            return null;

        foreach (Assembly module in _modules)
        {
            if (module.GetType(fullName) is { } type)
                return type;
        }
        return null;
    }

    public bool IsScriptType(Type type) => Array.IndexOf(_modules, type.Assembly) >= 0;

    public bool IsScriptObject(object? candidate) => candidate != null && IsScriptType(candidate.GetType());

    /// <summary>Null when no script type has that name.</summary>
    public object? Instantiate(string fullName) => FindType(fullName) is { } type ? Instantiate(type) : null;

    /// <summary>Runs the parameterless constructor, public or not.</summary>
    public object Instantiate(Type type) => Activator.CreateInstance(
        type, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DoNotWrapExceptions, null, null, null)!;

    /// <summary>A method of any visibility that the script class declares or inherits from another script class.</summary>
    public MethodInfo? FindMethod(Type type, string name, int parameterCount) => _methods.GetOrAdd(
        (type, name, parameterCount),
        static (key, domain) => domain.Methods(key.Type, key.Name)
            .FirstOrDefault(method => key.Count == AnyCount || method.GetParameters().Length == key.Count),
        this);

    /// <inheritdoc cref="FindMethod(Type, string, int)"/>
    public MethodInfo? FindMethod(Type type, string name) => FindMethod(type, name, AnyCount);

    /// <inheritdoc cref="FindMethod(Type, string, int)"/>
    public MethodInfo? FindMethod(Type type, string name, Type[] parameterTypes) =>
        Methods(type, name).FirstOrDefault(method => method.GetParameters().Select(p => p.ParameterType).SequenceEqual(parameterTypes));

    /// <summary>Arguments that are left out get their defaults. The script's exceptions pass unwrapped.</summary>
    public object? Invoke(MethodInfo method, object? target, params object?[]? args)
    {
        args ??= [];
        ParameterInfo[] parameters = method.GetParameters();
        if (args.Length < parameters.Length)
            args = [.. args, .. parameters[args.Length..].Select(parameter => parameter.HasDefaultValue ? parameter.DefaultValue : null)];
        return method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, args, null);
    }

    /// <summary>The instance fields in the order of declaration; those inherited from script classes come first.</summary>
    public IReadOnlyList<FieldInfo> Fields(Type type, bool inherited) => _fields.GetOrAdd(
        (type, inherited),
        static (key, domain) =>
        [
            .. (key.Inherited ? domain.Lineage(key.Type).Reverse() : [key.Type])
                .SelectMany(owner => owner.GetFields(Declared & ~BindingFlags.Static).OrderBy(field => field.MetadataToken)),
        ],
        this);

    /// <summary>What the client has attached to a script object: the component that hosts it.</summary>
    public object? GetUserData(object scriptObject) => _userData.TryGetValue(scriptObject, out object? data) ? data : null;

    public void SetUserData(object scriptObject, object? data) => _userData.AddOrUpdate(scriptObject, data);

    /// <summary>Compiles the methods of a script class now, so that its first use does not stall a frame.</summary>
    public void Prewarm(string typeName)
    {
        if (FindType(typeName) is not { } type)
        {
            GameConsole.Info($"No script class {typeName} to warm up.");
            return;
        }

        foreach (MethodBase method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared & ~BindingFlags.Static)))
        {
            if (!method.ContainsGenericParameters && method.GetMethodBody() != null)
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }

    internal Assembly? FindModule(string? name) => Array.Find(_modules, module => module.GetName().Name == name);

    private IEnumerable<MethodInfo> Methods(Type type, string name) => Lineage(type)
        .SelectMany(owner => owner.GetMethods(Declared).Where(method => method.Name == name).OrderBy(method => method.MetadataToken));

    /// <summary>The class and its base classes, up to the first compiled one.</summary>
    private IEnumerable<Type> Lineage(Type type)
    {
        for (Type? current = type; current != null && IsScriptType(current); current = current.BaseType)
            yield return current;
    }
}
