using System.Reflection;
using System.Runtime.CompilerServices;
using glib;
using Samples;

namespace Hotfix.Tests;

/// <summary>Which slots the weaver writes, under which names, and that what it writes is valid code.</summary>
public sealed class SlotNameTests
{
    private const BindingFlags Declared = Hotfixer.CommonBindingFlags | BindingFlags.DeclaredOnly;

    private static readonly string[] Listing = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Hotfix.Tests.slots.txt"));

    [Theory]
    [InlineData("Plain", "__Hotfix_Add", "stub", "Int32 (Plain, Int32, Int32)")]
    [InlineData("Plain", "__Hotfix_set_Name", "stub", "Void (Plain, String)")]
    [InlineData("Plain", "__Hotfix_get_Item", "stub", "Int32 (Plain, Int32)")]
    [InlineData("Plain", "__Hotfix_add_Changed", "stub", "Void (Plain, Action)")]
    [InlineData("Plain", "__Hotfix_op_Addition", "stub", "Plain (Plain, Plain)")]
    [InlineData("Plain", "__Hotfix_Samples.IStore<System.String>.Get", "stub", "String (Plain, String)")]
    [InlineData("Plain", "__Hotfix_Parse", "stub",
        "Boolean (RefOutParam<Int32>, RefOutParam<Object>, RefOutParam<Spot>, RefOutParam<Spot>)")]
    [InlineData("Plain", "_c__Hotfix_ctor", "stub", "Void (Plain)")]
    [InlineData("Overloads", "_c__Hotfix_ctor_0", "stub", "Void (Overloads, Int32, Int32, Int32)")]
    [InlineData("Overloads", "__Hotfix_Wait_0", "stub", "Void (Overloads, String)")]
    [InlineData("Overloads", "__Hotfix_Wait_1", "stub", "Void (Overloads, Single, Action)")]
    [InlineData("Overloads", "__Hotfix_Wait_2", "stub", "Void (Overloads, Single, Object)")]
    [InlineData("Overloads", "__Hotfix_Fill_0", "stub", "Void (Overloads, List<Int32[]>)")]
    [InlineData("Overloads", "__Hotfix_Take_1", "session", "Void (List<Object> [Overloads, Int32])")]
    [InlineData("Overloads", "__Hotfix_Case_0", "stub", "Void (Overloads, apple_tree)")]
    [InlineData("Overloads", "__Hotfix_Lone", "stub", "Void (Overloads, Int32)")]
    [InlineData("Overloads", "-", "none", "Lone: ref struct")]
    [InlineData("Box`1", "__Hotfix_Echo", "session", "T (List<Object> [Box`1, T])")]
    [InlineData("Sessions", "__Hotfix_Reveal", "session", "Int32 (List<Object> [List<Secret>])")]
    public void The_listing_names_the_slot(string className, string slot, string form, string replacement) =>
        Assert.Contains($"Samples.{className}\t{slot}\t{form}\t{replacement}", Listing);

    [Fact]
    public void The_listing_has_every_slot_once_and_no_other() => Assert.Equal(
        typeof(Plain).Assembly.GetTypes().Where(type => type.Name != "__Hotfix" && !type.Name.StartsWith('<'))
            .SelectMany(type => SlotsOf(type).Select(slot => $"{type.FullName}\t{slot}")).Order(),
        Listing.Skip(1).Select(line => line.Split('\t')).Where(cells => cells[2] != "none")
            .Select(cells => $"{cells[0]}\t{cells[1]}").Order());

    [Theory]
    [InlineData(typeof(Spot), "")]
    [InlineData(typeof(Tool), "")]
    [InlineData(typeof(Tool.Inner), "")]
    [InlineData(typeof(SpecialTool), "")]
    [InlineData(typeof(MarkAttribute), "")]
    [InlineData(typeof(Slotless), "")]
    [InlineData(typeof(Fact), "_c__Hotfix_ctor __Hotfix_get_Number __Hotfix_set_Number")]
    public void Only_these_slots_exist(Type type, string slots) => Assert.Equal(slots, string.Join(' ', SlotsOf(type)));

    [Theory]
    [InlineData("Hotfix")]
    [InlineData("Protocol")]
    [InlineData("Client")]
    [InlineData("Hotfix.Tests")]
    public void Every_woven_method_compiles(string assemblyName)
    {
        var assembly = Assembly.Load(assemblyName);
        Assert.NotNull(assembly.GetType("__HotfixStubs"));

        IEnumerable<MethodBase> methods = assembly.GetTypes()
            .Where(type => type.Name == "__HotfixStubs" || SlotsOf(type).Any())
            .SelectMany(type => type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            .Where(method => !method.ContainsGenericParameters && method.GetMethodBody() != null);
        Assert.Empty(methods.AsParallel().Select(CompileError).OfType<string>());
    }

    private static string? CompileError(MethodBase method)
    {
        try
        {
            // A virtual method has no entry point until one is asked for, and without one it is not compiled.
            method.MethodHandle.GetFunctionPointer();
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
            return null;
        }
        catch (InvalidProgramException)
        {
            return $"{method.DeclaringType}: {method}";
        }
    }

    private static IEnumerable<string> SlotsOf(Type type) =>
        (type.GetNestedType("__Hotfix", Declared) ?? type).GetFields(Declared)
        .Where(field => field.FieldType == typeof(DelegateBridge))
        .OrderBy(field => field.MetadataToken)
        .Select(field => field.Name);
}
