using Mono.Cecil;
using Velquin.Weaver;

if (args is not [string assembly, string references, string listing])
{
    Console.Error.WriteLine("usage: Weaver ASSEMBLY REFERENCES LISTING");
    Console.Error.WriteLine("Writes replacement slots into ASSEMBLY and lists them in LISTING. REFERENCES is a file with one path a line.");
    return 2;
}

try
{
    AssemblyFile.Weave(assembly, File.ReadAllLines(references), listing);
    return 0;
}
catch (Exception e) when (e is WeavingException or AssemblyResolutionException or IOException)
{
    // In this form the build shows the line as an error of its own.
    Console.Error.WriteLine($"weaver : error HF001: {Path.GetFileName(assembly)}: {e.Message}");
    return 1;
}
