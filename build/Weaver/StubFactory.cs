using Mono.Cecil;
using Mono.Cecil.Cil;
using Mono.Cecil.Rocks;

namespace Velquin.Weaver;

/// <summary>Writes the stubs, one for each shape of signature, that box a call's arguments and hand them to the bridge.</summary>
internal sealed class StubFactory
{
    public const string ClassName = "__HotfixStubs";

    private readonly TypeSystem _types;
    private readonly HotfixMembers _hotfix;
    private readonly TypeDefinition _home;
    private readonly Dictionary<string, MethodDefinition> _stubs = [];

    public StubFactory(ModuleDefinition module, HotfixMembers hotfix)
    {
        _types = module.TypeSystem;
        _hotfix = hotfix;
        _home = new TypeDefinition("", ClassName, TypeAttributes.Abstract | TypeAttributes.Sealed, _types.Object);
        module.Types.Add(_home);
    }

    /// <summary>The stub takes the bridge and then the operation's arguments.</summary>
    public MethodDefinition For(MethodDefinition method)
    {
        TypeReference result = method.ReturnType.Plain();
        List<Argument> shape = Argument.AllOf(method).ConvertAll(
            argument => argument.ByReference || argument.Type.IsValue() || argument.Type.IsArray
                ? argument
                : new(_types.Object, Passing.Value));
        string key = $"{result.FullName}({string.Join(',', shape.Select(argument => $"{(int)argument.Passing}{argument.Type.FullName}"))})";
        if (!_stubs.TryGetValue(key, out MethodDefinition? stub))
        {
            stub = Declare(result, shape);
            _stubs[key] = stub;
        }
        return stub;
    }

    private MethodDefinition Declare(TypeReference result, List<Argument> shape)
    {
        var stub = new MethodDefinition(
            $"__Gen_Delegate_Imp{_stubs.Count + 1}", MethodAttributes.Assembly | MethodAttributes.Static, result)
        {
            NoInlining = true,
            Parameters = { new ParameterDefinition("bridge", ParameterAttributes.None, _hotfix.Bridge) },
        };
        foreach (Argument argument in shape)
            stub.Parameters.Add(new ParameterDefinition(argument.ByReference ? new ByReferenceType(argument.Type) : argument.Type));
        _home.Methods.Add(stub);
        WriteBody(stub, shape);
        return stub;
    }

    // using (var objects = Objects.OfLength(n)) { fill objects.objs; result = bridge.Call(objects.objs); copy back; } return result;
    private void WriteBody(MethodDefinition stub, List<Argument> shape)
    {
        ILProcessor il = stub.Body.GetILProcessor();
        var objects = new VariableDefinition(_hotfix.Objects);
        var result = new VariableDefinition(stub.ReturnType.IsVoid() ? _types.Object : stub.ReturnType);
        stub.Body.InitLocals = true;
        stub.Body.Variables.Add(objects);
        stub.Body.Variables.Add(result);

        il.Emit(OpCodes.Ldc_I4, shape.Count);
        il.Emit(OpCodes.Call, _hotfix.OfObjects("OfLength"));
        il.Emit(OpCodes.Stloc, objects);

        Instruction tryStart = il.Create(OpCodes.Nop);
        Instruction finallyStart = il.Create(OpCodes.Ldloca, objects);
        Instruction end = il.Create(OpCodes.Nop);
        il.Append(tryStart);
        for (int i = 0; i < shape.Count; i++)
            Store(il, objects, i, shape[i]);
        il.Emit(OpCodes.Ldarg_0);
        LoadArray(il, objects);
        il.Emit(OpCodes.Call, _hotfix.OfBridge("Call"));
        for (int i = 0; i < shape.Count; i++)
            CopyBack(il, objects, i, shape[i]);
        il.Emit(OpCodes.Unbox_Any, result.VariableType);
        il.Emit(OpCodes.Stloc, result);
        il.Emit(OpCodes.Leave, end);

        il.Append(finallyStart);
        il.Emit(OpCodes.Call, _hotfix.OfObjects("Dispose"));
        il.Emit(OpCodes.Endfinally);

        il.Append(end);
        if (!stub.ReturnType.IsVoid())
            il.Emit(OpCodes.Ldloc, result);
        il.Emit(OpCodes.Ret);
        stub.Body.ExceptionHandlers.Add(new ExceptionHandler(ExceptionHandlerType.Finally)
        {
            TryStart = tryStart,
            TryEnd = finallyStart,
            HandlerStart = finallyStart,
            HandlerEnd = end,
        });
        stub.Body.OptimizeMacros();
    }

    private void Store(ILProcessor il, VariableDefinition objects, int index, Argument argument)
    {
        ParameterDefinition parameter = il.Body.Method.Parameters[index + 1];
        if (argument.Passing == Passing.Out)
        {
            il.Emit(OpCodes.Ldarg, parameter);
            il.Emit(OpCodes.Initobj, argument.Type);
        }

        LoadArray(il, objects);
        il.Emit(OpCodes.Ldc_I4, index);
        il.Emit(OpCodes.Ldarg, parameter);
        if (argument.ByReference)
        {
            il.Emit(OpCodes.Ldobj, argument.Type);
            il.Emit(OpCodes.Newobj, _hotfix.Carrier(argument.Type).Constructor);
        }
        else if (argument.Type.IsValue())
        {
            il.Emit(OpCodes.Box, argument.Type);
        }
        il.Emit(OpCodes.Stelem_Ref);
    }

    private void CopyBack(ILProcessor il, VariableDefinition objects, int index, Argument argument)
    {
        if (!argument.ComesBack)
            return;

        var carrier = _hotfix.Carrier(argument.Type);
        il.Emit(OpCodes.Ldarg, il.Body.Method.Parameters[index + 1]);
        LoadArray(il, objects);
        il.Emit(OpCodes.Ldc_I4, index);
        il.Emit(OpCodes.Ldelem_Ref);
        il.Emit(OpCodes.Castclass, carrier.Type);
        il.Emit(OpCodes.Ldfld, carrier.Value);
        if (!argument.Type.IsValue())
            il.Emit(OpCodes.Castclass, argument.Type);
        il.Emit(OpCodes.Stobj, argument.Type);
    }

    private void LoadArray(ILProcessor il, VariableDefinition objects)
    {
        il.Emit(OpCodes.Ldloca, objects);
        il.Emit(OpCodes.Ldfld, _hotfix.ObjectsArray);
    }
}
