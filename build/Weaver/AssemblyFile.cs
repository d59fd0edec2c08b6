using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Velquin.Weaver;

/// <summary>Reads an assembly with its symbols, has it woven and puts it back. The same input always gives the same bytes.</summary>
internal static class AssemblyFile
{
    public static void Weave(string path, IEnumerable<string> references, string listingPath)
    {
        // The listing is the proof that all is done: gone first, written last.
        File.Delete(listingPath);

        using var resolver = new ReferenceResolver(references);
        using ModuleDefinition module = Read(path, resolver);
        List<string> listing = new ModuleWeaver(module).Run();
        Write(module, path);
        File.WriteAllLines(listingPath, listing);
    }

    private static ModuleDefinition Read(string path, IAssemblyResolver resolver)
    {
        var module = ModuleDefinition.ReadModule(path, new ReaderParameters(ReadingMode.Deferred)
        {
            InMemory = true,
            AssemblyResolver = resolver,
            SymbolReaderProvider = new DefaultSymbolReaderProvider(throwIfNoSymbol: false),
        });
        if (module.GetType(StubFactory.ClassName) != null)
            throw new WeavingException("it is woven already; build again");
        if (module.GetDebugHeader().Entries.Any(entry => entry.Directory.Type == ImageDebugType.EmbeddedPortablePdb))
            throw new WeavingException("it has embedded symbols; set DebugType to portable");
        return module;
    }

    // Through memory, because the full path of a file stream would end up in the assembly.
    private static void Write(ModuleDefinition module, string path)
    {
        using var image = new MemoryStream();
        using var symbols = new MemoryStream();
        var parameters = new WriterParameters { DeterministicMvid = true };
        if (module.HasSymbols)
        {
            parameters.SymbolWriterProvider = new PortablePdbWriterProvider();
            parameters.SymbolStream = symbols;
        }
        module.Write(image, parameters);

        if (module.HasSymbols)
            Replace(Path.ChangeExtension(path, ".pdb"), symbols);
        Replace(path, image);
    }

    private static void Replace(string path, MemoryStream content)
    {
        File.WriteAllBytes(path + ".new", content.ToArray());
        File.Move(path + ".new", path, overwrite: true);
    }
}
