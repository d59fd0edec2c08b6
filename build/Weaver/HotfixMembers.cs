using Mono.Cecil;

namespace Velquin.Weaver;

/// <summary>
/// The members of the Hotfix assembly as the woven module refers to them. They come from the compiler's references:
/// importing by reflection would bring in the private core library of the runtime that the weaver runs on.
/// </summary>
internal sealed class HotfixMembers
{
    private readonly ModuleDefinition _module;
    private readonly TypeDefinition _bridge;
    private readonly TypeDefinition _objects;
    private readonly TypeDefinition _refOut;
    private readonly Dictionary<(TypeDefinition, string), MethodReference> _methods = [];

    public HotfixMembers(ModuleDefinition module)
    {
        ModuleDefinition home = module.Assembly.Name.Name == "Hotfix"
            ? module
            : module.AssemblyResolver.Resolve(new AssemblyNameReference("Hotfix", null)).MainModule;
        _module = module;
        _bridge = home.GetType("DelegateBridge");
        _objects = home.GetType("glib.Objects");
        _refOut = home.GetType("glib.RefOutParam`1");
        Bridge = module.ImportReference(_bridge);
        Objects = module.ImportReference(_objects);
        ObjectsArray = module.ImportReference(_objects.Fields.Single(field => field.Name == "objs"));
    }

    public TypeReference Bridge { get; }

    public TypeReference Objects { get; }

    public FieldReference ObjectsArray { get; }

    public MethodReference OfBridge(string name) => Method(_bridge, name);

    public MethodReference OfObjects(string name) => Method(_objects, name);

    /// <summary>The <c>RefOutParam</c> that carries a by-reference value of that type.</summary>
    public (TypeReference Type, MethodReference Constructor, FieldReference Value) Carrier(TypeReference valueType)
    {
        TypeReference type = _module.ImportReference(_refOut).Over([valueType.IsValue() ? valueType : _module.TypeSystem.Object]);
        GenericParameter value = _refOut.GenericParameters[0];
        var constructor = new MethodReference(".ctor", _module.TypeSystem.Void, type) { HasThis = true, Parameters = { new(value) } };
        return (type, constructor, new FieldReference("value", value, type));
    }

    private MethodReference Method(TypeDefinition type, string name)
    {
        if (!_methods.TryGetValue((type, name), out MethodReference? method))
        {
            method = _module.ImportReference(type.Methods.Single(m => m.Name == name));
            _methods[(type, name)] = method;
        }
        return method;
    }
}
