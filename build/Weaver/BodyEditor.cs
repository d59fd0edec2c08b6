using Mono.Cecil.Cil;
using Mono.Cecil.Rocks;

namespace Velquin.Weaver;

/// <summary>Adds code to a compiled body without disturbing its branches, handlers and line numbers.</summary>
internal static class BodyEditor
{
    private const int HiddenLine = 0xfeefee;

    /// <summary>Branches and handlers keep to the old first instruction, so a loop or try at the top leaves the new code out.</summary>
    public static void Prepend(MethodBody body, List<Instruction> code)
    {
        for (int i = 0; i < code.Count; i++)
            body.Instructions.Insert(i, code[i]);

        // A debugger that steps into the method stops at its first own line.
        if (body.Method.DebugInformation is { HasSequencePoints: true, SequencePoints: var points })
            points.Insert(0, new SequencePoint(code[0], points[0].Document) { StartLine = HiddenLine, EndLine = HiddenLine });
    }

    /// <summary>Leads every return of a body without result through the new code.</summary>
    public static void Append(MethodBody body, List<Instruction> code)
    {
        List<Instruction> returns = [.. body.Instructions.Where(instruction => instruction.OpCode == OpCodes.Ret)];
        if (returns.Count == 0)
            return;

        // A branch is longer than the return it replaces, which can push a short branch out of reach.
        bool grows = returns[0].Next != null;
        if (grows)
            body.SimplifyMacros();

        // Changed in place, so that branches and line numbers that point at a return stay with it.
        foreach (Instruction exit in returns)
            (exit.OpCode, exit.Operand) = exit.Next == null ? (OpCodes.Nop, null) : (OpCodes.Br, code[0]);
        foreach (ExceptionHandler handler in body.ExceptionHandlers)
            handler.HandlerEnd ??= code[0];
        foreach (Instruction instruction in code)
            body.Instructions.Add(instruction);
        body.Instructions.Add(Instruction.Create(OpCodes.Ret));

        if (grows)
            body.OptimizeMacros();
    }
}
