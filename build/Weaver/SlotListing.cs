using Mono.Cecil;

namespace Velquin.Weaver;

/// <summary>The lines that tell script authors what they can replace: class, slot, form and signature, separated by tabs.</summary>
internal static class SlotListing
{
    public const string Heading = "class\tslot\tform\treplacement";

    public static string Stub(MethodDefinition method, string slot) =>
        Line(method, slot, "stub", $"{Spell(method.ReturnType)} ({string.Join(", ", Argument.AllOf(method).Select(SpellForStub))})");

    public static string Session(MethodDefinition method, string slot)
    {
        IEnumerable<string> content = Argument.AllOf(method).Where(a => a.Passing != Passing.Out).Select(a => Spell(a.Type));
        return Line(method, slot, "session", $"{Spell(method.ReturnType)} (List<Object> [{string.Join(", ", content)}])");
    }

    public static string None(MethodDefinition method, string obstacle) => Line(method, "-", "none", $"{method.Name}: {obstacle}");

    private static string Line(MethodDefinition method, string slot, string form, string text) =>
        $"{method.DeclaringType.FullName.Replace('/', '+')}\t{slot}\t{form}\t{text}";

    private static string SpellForStub(Argument argument) =>
        !argument.ByReference ? Spell(argument.Type) : $"RefOutParam<{(argument.Type.IsValue() ? Spell(argument.Type) : "Object")}>";

    private static string Spell(TypeReference type) => type.Plain() switch
    {
        GenericInstanceType generic => $"{generic.Name.Split('`')[0]}<{string.Join(", ", generic.GenericArguments.Select(Spell))}>",
        ArrayType array => $"{Spell(array.ElementType)}[{new string(',', array.Rank - 1)}]",
        var plain => plain.Name,
    };
}
