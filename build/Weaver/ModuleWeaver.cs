using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Velquin.Weaver;

/// <summary>Gives every operation of a module that can have one a slot, and the code that consults it.</summary>
internal sealed class ModuleWeaver
{
    private const string HolderName = "__Hotfix";

    private readonly List<TypeDefinition> _types;
    private readonly HotfixMembers _hotfix;
    private readonly StubFactory _stubs;
    private readonly SlotRules _rules = new();
    private readonly List<string> _listing = [SlotListing.Heading];

    public ModuleWeaver(ModuleDefinition module)
    {
        _types = [.. module.GetTypes()];
        _hotfix = new HotfixMembers(module);
        _stubs = new StubFactory(module, _hotfix);
    }

    /// <summary>Answers the lines of the slot listing.</summary>
    public List<string> Run()
    {
        foreach (TypeDefinition type in _types)
            WeaveType(type);
        return _listing;
    }

    private void WeaveType(TypeDefinition type)
    {
        List<MethodDefinition> operations = [];
        foreach (MethodDefinition method in _rules.Operations(type))
        {
            if (_rules.Obstacle(method) is { } obstacle)
                _listing.Add(SlotListing.None(method, obstacle));
            else
                operations.Add(method);
        }
        if (operations.Count == 0)
            return;

        // Reading a static field of the class itself would run its static initialisers earlier than unwoven code does.
        TypeDefinition home = type.Methods.Any(method => method.Name == ".cctor") ? AddHolder(type) : type;
        Dictionary<MethodDefinition, string> names = SlotNames.Of(operations);
        foreach (MethodDefinition method in operations)
            WeaveMethod(method, AddSlot(type, home, names[method]));
    }

    private void WeaveMethod(MethodDefinition method, FieldReference slot)
    {
        bool session = SlotRules.NeedsSession(method);
        List<Instruction> code = session
            ? Forwarding.ThroughSession(method, slot, _hotfix)
            : Forwarding.ThroughStub(method, slot, _stubs.For(method), _hotfix);
        if (method.IsConstructor)
            BodyEditor.Append(method.Body, code);
        else
            BodyEditor.Prepend(method.Body, code);
        _listing.Add(session ? SlotListing.Session(method, slot.Name) : SlotListing.Stub(method, slot.Name));
    }

    private static TypeDefinition AddHolder(TypeDefinition type)
    {
        const TypeAttributes PrivateStatic = TypeAttributes.NestedPrivate | TypeAttributes.Abstract | TypeAttributes.Sealed;
        var holder = new TypeDefinition("", HolderName, PrivateStatic, type.Module.TypeSystem.Object);
        foreach (GenericParameter parameter in type.GenericParameters)
            holder.GenericParameters.Add(new GenericParameter(parameter.Name, holder));
        type.NestedTypes.Add(holder);
        return holder;
    }

    private FieldReference AddSlot(TypeDefinition type, TypeDefinition home, string name)
    {
        FieldAttributes access = home == type ? FieldAttributes.Private : FieldAttributes.Assembly;
        var slot = new FieldDefinition(name, access | FieldAttributes.Static, _hotfix.Bridge);
        home.Fields.Add(slot);

        // Every closed form of a generic class has slots of its own.
        return home.HasGenericParameters ? new FieldReference(name, _hotfix.Bridge, home.Over(type.GenericParameters)) : slot;
    }
}
