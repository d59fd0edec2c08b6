using Mono.Cecil;

namespace Velquin.Weaver;

/// <summary>Says which classes and operations get a slot, and in which form an operation forwards its calls.</summary>
internal sealed class SlotRules
{
    private const string CompilerGenerated = "CompilerGeneratedAttribute";
    private const GenericParameterAttributes AllowsRefStruct = (GenericParameterAttributes)0x20;

    // No number that is read should pay for a slot. Excluding these classes by attribute would also cost every method that takes
    // a message's list its slot.
    private const string WireRuntime = "Protocol";

    // The engine makes these objects itself, also inside templates, where no script code may run.
    private static readonly string[] EngineBases = ["Component", "DataAsset", "TileAsset"];

    // There are thousands of messages, so they have slots only for what goes over the wire.
    private static readonly string[] MessageOperations = ["WriteTo", "CalculateSize", "MergeFrom", ".ctor"];
    private static readonly Dictionary<string, string> MessageGetters = new()
    {
        ["HeroSkillUseItem_ARR"] = "get_Arr",
        ["HERONEW_CONF"] = "get_SkillUseList",
    };

    private readonly Dictionary<TypeReference, TypeDefinition> _definitions = [];

    /// <summary>The operations of the type that should have a slot, in the order of their slots.</summary>
    public IEnumerable<MethodDefinition> Operations(TypeDefinition type)
    {
        if (!WantsSlots(type))
            return [];
        if (IsMessage(type))
        {
            string[] names = MessageGetters.TryGetValue(type.Name, out string? getter) ? [getter, .. MessageOperations] : MessageOperations;
            return names.SelectMany(name => type.Methods.Where(method => method.Name == name && method.HasBody));
        }

        bool madeByEngine = AndBases(type).Any(t => t.Module.Assembly.Name.Name == "Engine" && EngineBases.Contains(t.Name));
        return type.Methods.Where(method => WantsSlot(method) && !(madeByEngine && method.IsConstructor));
    }

    /// <summary>Why the operation's values cannot travel to a script as objects; null when they can.</summary>
    public string? Obstacle(MethodDefinition method)
    {
        if (method.CallingConvention == MethodCallingConvention.VarArg)
            return "variable arguments";
        if (method.ReturnType.Plain().IsByReference)
            return "by-ref result";
        if (method.GenericParameters.Concat(method.DeclaringType.GenericParameters).Any(p => p.Attributes.HasFlag(AllowsRefStruct)))
            return "type parameter that allows ref structs";

        foreach (TypeReference type in method.NamedTypes())
        {
            if (type.IsPointer || type.IsFunctionPointer)
                return "pointer";
            if (type.MetadataType == MetadataType.TypedByReference || IsRefStruct(type))
                return "ref struct";
        }
        return null;
    }

    /// <summary>A stub stands outside the class, so it can name neither type parameters nor the class's private types.</summary>
    public static bool NeedsSession(MethodDefinition method) =>
        method.HasGenericParameters
        || method.DeclaringType.HasGenericParameters
        || method.NamedTypes().OfType<TypeDefinition>().SelectMany(type => type.AndOuterTypes())
            .Any(type => type.IsNestedPrivate || type.IsNestedFamily || type.IsNestedFamilyAndAssembly);

    private bool WantsSlots(TypeDefinition type) =>
        type.IsClass
        && !type.IsValueType
        && !type.AndOuterTypes().Any(t => t.Name.StartsWith('<') || t.Has(CompilerGenerated) || t.Has("GeneratedCodeAttribute"))
        && !IsExcluded(type)
        && type.AndOuterTypes().Last().Namespace != WireRuntime
        && !AndBases(type).Any(t => t is { Namespace: "System", Name: "Attribute" or "MulticastDelegate" });

    private bool WantsSlot(MethodDefinition method)
    {
        if (!method.HasBody || method.Name == ".cctor" || method.Name.StartsWith('<') || method == method.Module.EntryPoint)
            return false;
        if (method.Has("EditorOnlyMethodAttribute") || method.Has("ModuleInitializerAttribute"))
            return false;

        // Automatic accessors carry the compiler's mark too, but unlike a record's members their author declared them.
        bool declaredAccessor = method.SemanticsAttributes != MethodSemanticsAttributes.None && method.Name != "get_EqualityContract";
        if (method.Has(CompilerGenerated) && !declaredAccessor)
            return false;
        return !method.NamedTypes().Any(type => IsOurClass(type) && IsExcluded(Definition(type)));
    }

    private static bool IsMessage(TypeDefinition type) =>
        type.AndOuterTypes().Last().Namespace == "Pbdef" && type.Methods.Any(method => method.Name == "CalculateSize");

    private static bool IsOurClass(TypeReference type) =>
        type.MetadataType == MetadataType.Class && !type.Scope.Name.StartsWith("System", StringComparison.Ordinal);

    private bool IsRefStruct(TypeReference type) =>
        type.MetadataType == MetadataType.ValueType && Definition(type).Has("IsByRefLikeAttribute");

    private bool IsExcluded(TypeDefinition type) => type.AndOuterTypes().SelectMany(AndBases).Any(t => t.Has("EditorOnlyClassAttribute"));

    private IEnumerable<TypeDefinition> AndBases(TypeDefinition type)
    {
        yield return type;
        while (type.BaseType is { FullName: not "System.Object" } baseType)
        {
            type = Definition(baseType.GetElementType());
            yield return type;
        }
    }

    private TypeDefinition Definition(TypeReference type)
    {
        if (!_definitions.TryGetValue(type, out TypeDefinition? definition))
        {
            definition = type.Resolve() ?? throw new WeavingException($"cannot find the type {type.FullName}");
            _definitions[type] = definition;
        }
        return definition;
    }
}
