using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Velquin.Weaver;

/// <summary>Writes the code that tests a slot and, when it is filled, returns through the replacement. Otherwise it runs on.</summary>
internal sealed class Forwarding
{
    private static readonly OpCode[] FirstArguments = [OpCodes.Ldarg_0, OpCodes.Ldarg_1, OpCodes.Ldarg_2, OpCodes.Ldarg_3];

    private readonly MethodDefinition _method;
    private readonly List<Instruction> _code = [];

    private Forwarding(MethodDefinition method) => _method = method;

    public static List<Instruction> ThroughStub(MethodDefinition method, FieldReference slot, MethodDefinition stub, HotfixMembers hotfix)
    {
        var forwarding = new Forwarding(method);
        for (int i = 0; i < stub.Parameters.Count - 1; i++)
            forwarding.LoadArgument(i);
        forwarding.Call(stub);
        return forwarding.BehindTestOf(slot, hotfix);
    }

    public static List<Instruction> ThroughSession(MethodDefinition method, FieldReference slot, HotfixMembers hotfix)
    {
        var forwarding = new Forwarding(method);
        forwarding.WriteSession(hotfix);
        return forwarding.BehindTestOf(slot, hotfix);
    }

    // The slot is read once and the bridge stays on the stack: another thread may empty the slot at any moment.
    private List<Instruction> BehindTestOf(FieldReference slot, HotfixMembers hotfix)
    {
        var body = Instruction.Create(OpCodes.Pop);
        List<Instruction> filled =
        [
            Instruction.Create(OpCodes.Dup),
            Instruction.Create(OpCodes.Call, hotfix.OfBridge("get_IsPassedOver")),
            Instruction.Create(OpCodes.Brtrue, body),
            .. _code,
            Instruction.Create(OpCodes.Ret),
        ];
        OpCode branch = filled.Sum(instruction => instruction.GetSize()) <= sbyte.MaxValue ? OpCodes.Brfalse_S : OpCodes.Brfalse;
        return [Instruction.Create(OpCodes.Ldsfld, slot), Instruction.Create(OpCodes.Dup), Instruction.Create(branch, body), .. filled, body];
    }

    private void WriteSession(HotfixMembers hotfix)
    {
        List<Argument> arguments = Argument.AllOf(_method);
        bool returnsValue = !_method.ReturnType.IsVoid();

        KeepBridge();
        Call(hotfix.OfBridge("InvokeSessionStart"));
        for (int i = 0; i < arguments.Count; i++)
            PassIn(i, arguments[i], hotfix);

        // Outputs are numbered from 0, and the result counts as the first of them.
        int output = returnsValue ? 1 : 0;
        KeepBridge();
        LoadNumber(output + arguments.Count(argument => argument.ComesBack));
        Call(hotfix.OfBridge("Invoke"));
        foreach ((int index, Argument argument) in arguments.Index().Where(pair => pair.Item.ComesBack))
        {
            KeepBridge();
            LoadNumber(output++);
            LoadArgument(index);
            Call(hotfix.OfBridge("OutParam").Over(argument.Type));
        }

        Call(returnsValue
            ? hotfix.OfBridge("InvokeSessionEndWithResult").Over(_method.ReturnType.Plain())
            : hotfix.OfBridge("InvokeSessionEnd"));
    }

    private void PassIn(int index, Argument argument, HotfixMembers hotfix)
    {
        if (argument.Passing == Passing.Out)
            return;

        KeepBridge();
        LoadArgument(index);
        if (argument.ByReference)
            _code.Add(Instruction.Create(OpCodes.Ldobj, argument.Type));

        bool isObject = _method.HasThis && index == 0;
        Call(argument.IsParams
            ? hotfix.OfBridge("InParams").Over(((ArrayType)argument.Type).ElementType)
            : hotfix.OfBridge("InParam").Over(isObject ? _method.Module.TypeSystem.Object : argument.Type));
    }

    private void KeepBridge() => _code.Add(Instruction.Create(OpCodes.Dup));

    private void Call(MethodReference target) => _code.Add(Instruction.Create(OpCodes.Call, target));

    private void LoadNumber(int number) => _code.Add(Instruction.Create(OpCodes.Ldc_I4_S, checked((sbyte)number)));

    private void LoadArgument(int index) => _code.Add(index < FirstArguments.Length
        ? Instruction.Create(FirstArguments[index])
        : Instruction.Create(OpCodes.Ldarg_S, _method.Parameters[_method.HasThis ? index - 1 : index]));
}
