using Mono.Cecil;

namespace Velquin.Weaver;

/// <summary>Slot names and the numbers of overloads: scripts rely on both.</summary>
internal static class SlotNames
{
    // Our own order instead of a culture's, so that the numbers are the same on every machine. Letters follow, whatever their case.
    private const string CharacterOrder = "_,.[]*/&`<>0123456789";

    private static readonly Comparer<MethodDefinition> OverloadOrder = Comparer<MethodDefinition>.Create(CompareOverloads);

    public static Dictionary<MethodDefinition, string> Of(IEnumerable<MethodDefinition> operations)
    {
        var names = new Dictionary<MethodDefinition, string>();
        foreach (var overloads in operations.GroupBy(method => method.IsConstructor ? "_c__Hotfix_ctor" : "__Hotfix_" + method.Name))
        {
            bool numbered = overloads.Count() > 1;
            foreach ((int number, MethodDefinition method) in overloads.Order(OverloadOrder).Index())
                names[method] = numbered ? $"{overloads.Key}_{number}" : overloads.Key;
        }
        return names;
    }

    private static int CompareOverloads(MethodDefinition a, MethodDefinition b)
    {
        int order = a.Parameters.Count - b.Parameters.Count;
        for (int i = 0; order == 0 && i < a.Parameters.Count; i++)
            order = CompareText(a.Parameters[i].ParameterType.Plain().FullName, b.Parameters[i].ParameterType.Plain().FullName);
        return order != 0 ? order : a.GenericParameters.Count - b.GenericParameters.Count;
    }

    private static int CompareText(string a, string b)
    {
        for (int i = 0; i < a.Length && i < b.Length; i++)
        {
            if (Rank(a[i]) != Rank(b[i]))
                return Rank(a[i]) - Rank(b[i]);
        }
        return a.Length - b.Length;
    }

    private static int Rank(char c) =>
        CharacterOrder.IndexOf(c) is >= 0 and int rank ? rank : CharacterOrder.Length + char.ToLowerInvariant(c);
}
