using glib;
using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Velquin.ContentPacker.Modules;

/// <summary>A compiled script module, and what the plugin list has to say about it; all of that is read from the assembly.</summary>
/// <param name="RootClass">The class with <c>__Init()</c>; empty when the module has none.</param>
/// <param name="Uses">The names of all assemblies that its code refers to.</param>
/// <param name="Metadata">The AssemblyMetadata items of its project file.</param>
/// <param name="Strings">The constant strings in its code. Those that have a name of their own count only as keys of texts.</param>
internal sealed record ScriptModule(
    string Name, byte[] Image, string RootClass, string[] Uses, ILookup<string, string> Metadata, ScriptString[] Strings)
{
    /// <summary>The module that ships as the common library. It is in no list: the client always loads it first.</summary>
    public const string Common = "Common";

    public string RuntimeName => Name == Common ? GPluginSystem.CommonLibName : Name;

    public static ScriptModule Read(string file)
    {
        var symbols = new DefaultSymbolReaderProvider(throwIfNoSymbol: false);
        using var assembly = AssemblyDefinition.ReadAssembly(file, new() { ReadSymbols = true, SymbolReaderProvider = symbols });
        string name = assembly.Name.Name;
        MethodDefinition[] starts = [.. assembly.MainModule.Types.SelectMany(type => type.Methods).Where(IsStart)];
        string[] roots = Array.ConvertAll(starts, start => start.DeclaringType.FullName);
        if (starts is [_, var second, ..])
        {
            SourceLine line = LineOf(second, second.Body.Instructions[0]);
            throw new ContentException($"the module {name} has another class with __Init(): {roots[0]}", line.File, line.Line);
        }
        if (name == Common && roots is [not GPluginSystem.CommonLibRootClass])
            throw new ContentException($"the class with __Init() of the module {name} must be {GPluginSystem.CommonLibRootClass}");

        var metadata = assembly.CustomAttributes
            .Where(mark => mark.AttributeType.Name == nameof(System.Reflection.AssemblyMetadataAttribute))
            .ToLookup(mark => (string)mark.ConstructorArguments[0].Value, mark => (string)mark.ConstructorArguments[1].Value);
        string[] uses = [.. assembly.MainModule.AssemblyReferences.Select(used => used.Name)];
        ScriptString[] strings = [.. StringsIn(assembly.MainModule)];
        return new ScriptModule(name, File.ReadAllBytes(file), roots.FirstOrDefault(""), uses, metadata, strings);
    }

    private static IEnumerable<ScriptString> StringsIn(ModuleDefinition module)
    {
        var named = module.GetTypes().SelectMany(type => type.Fields).Select(field => field.Constant as string).ToHashSet();
        foreach (var method in module.GetTypes().SelectMany(type => type.Methods).Where(method => method.HasBody))
        {
            foreach (var instruction in method.Body.Instructions)
            {
                if (instruction.Operand is string value && (IsTextKey(instruction) || !named.Contains(value)))
                    yield return new ScriptString(value, IsTextKey(instruction), LineOf(method, instruction));
            }
        }
    }

    // Between the key and the call stands the second argument.
    private static bool IsTextKey(Instruction constant) => constant.Next is
    {
        OpCode.Code: Code.Ldc_I4_0 or Code.Ldc_I4_1,
        Next.Operand: MethodReference { Name: nameof(Language.GetText), DeclaringType.FullName: nameof(Language) },
    };

    private static SourceLine LineOf(MethodDefinition method, Instruction instruction)
    {
        var statement = method.DebugInformation.SequencePoints
            .LastOrDefault(point => !point.IsHidden && point.Offset <= instruction.Offset);
        return statement == null ? new(method.Module.FileName) : new(statement.Document.Url, statement.StartLine);
    }

    private static bool IsStart(MethodDefinition method) => method is { Name: "__Init", HasParameters: false, HasBody: true };
}
