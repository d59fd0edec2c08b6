using glib;
using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Velquin.ContentPacker.Modules;

/// <summary>A compiled script module, and what the plugin list has to say about it; all of that is read from the assembly.</summary>
/// <param name="RootClass">The class with <c>__Init()</c>; empty when the module has none.</param>
/// <param name="Uses">The names of all assemblies that its code refers to.</param>
/// <param name="Metadata">The AssemblyMetadata items of its project file.</param>
/// <param name="TextKeys">The keys that its code hands to <see cref="Language.GetText"/> as constants.</param>
internal sealed record ScriptModule(
    string Name, byte[] Image, string RootClass, string[] Uses, ILookup<string, string> Metadata, string[] TextKeys)
{
    /// <summary>The module that ships as the common library. It is in no list: the client always loads it first.</summary>
    public const string Common = "Common";

    public string RuntimeName => Name == Common ? GPluginSystem.CommonLibName : Name;

    public static ScriptModule Read(string file)
    {
        byte[] image = File.ReadAllBytes(file);
        using var assembly = AssemblyDefinition.ReadAssembly(new MemoryStream(image));
        string name = assembly.Name.Name;
        string[] roots = [.. assembly.MainModule.Types.Where(IsRoot).Select(type => type.FullName)];
        if (roots.Length > 1)
            throw new ContentException($"the module {name} has more than one class with __Init(): {string.Join(", ", roots)}");
        if (name == Common && roots is [not GPluginSystem.CommonLibRootClass])
            throw new ContentException($"the class with __Init() of the module {name} must be {GPluginSystem.CommonLibRootClass}");

        var metadata = assembly.CustomAttributes
            .Where(mark => mark.AttributeType.Name == nameof(System.Reflection.AssemblyMetadataAttribute))
            .ToLookup(mark => (string)mark.ConstructorArguments[0].Value, mark => (string)mark.ConstructorArguments[1].Value);
        string[] uses = [.. assembly.MainModule.AssemblyReferences.Select(used => used.Name)];
        string[] textKeys =
        [
            .. assembly.MainModule.GetTypes().SelectMany(type => type.Methods).Where(method => method.HasBody)
                .SelectMany(method => method.Body.Instructions).Select(TextKeyOf).OfType<string>(),
        ];
        return new ScriptModule(name, image, roots.FirstOrDefault(""), uses, metadata, textKeys);
    }

    // Between the key and the call stands the second argument.
    private static string? TextKeyOf(Instruction call) =>
        call.Operand is MethodReference { Name: nameof(Language.GetText), DeclaringType.FullName: nameof(Language) }
        && call.Previous is { OpCode.Code: Code.Ldc_I4_0 or Code.Ldc_I4_1, Previous.Operand: string key }
            ? key
            : null;

    private static bool IsRoot(TypeDefinition type) => type.Methods.Any(method => method is { Name: "__Init", HasParameters: false });
}
