/*
 * Checks a freshly loaded script module against the running program and yields one readable line
 * for each lack. ScriptDomain calls it after each load and logs the lines; a problem here does not
 * undo the load. Types are tested by loading them all, members by resolving the references in the
 * image's metadata.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace glib;

/// <summary>Finds what a script module needs and the running program lacks, as happens when it was built for another client.</summary>
[EditorOnlyClass]
internal static class ModuleCheck
{
    /// <summary>
    /// Both checks run during the call. Distinct folds repeats, as when many members come from one
    /// missing assembly.
    /// </summary>
    public static IEnumerable<string> FindProblems(Assembly module, byte[] image, int length) =>
        TypeProblems(module).Concat(MemberProblems(module, image, length)).Distinct();

    private static IEnumerable<string> TypeProblems(Assembly module)
    {
        try
        {
            module.GetTypes();
            return [];
        }
        catch (ReflectionTypeLoadException e)
        {
            // LoaderExceptions may hold nulls, which OfType drops.
            return e.LoaderExceptions.OfType<Exception>().Select(problem => problem.Message.Trim());
        }
    }

    private static List<string> MemberProblems(Assembly module, byte[] image, int length)
    {
        using var file = new PEReader(new MemoryStream(image, 0, length, writable: false));
        MetadataReader metadata = file.GetMetadataReader();
        List<string> problems = [];
        foreach (MemberReferenceHandle handle in metadata.MemberReferences)
        {
            // Members of generic types can only be resolved inside the method that uses them.
            MemberReference member = metadata.GetMemberReference(handle);
            // A call of List<int>.Add has a type specification as its parent, so it is passed over
            // here.
            if (member.Parent.Kind != HandleKind.TypeReference)
                continue;

            try
            {
                module.ManifestModule.ResolveMember(MetadataTokens.GetToken(handle));
            }
            catch (Exception e) when (e is MissingMemberException or TypeLoadException or IOException or ArgumentException)
            {
                StringHandle owner = metadata.GetTypeReference((TypeReferenceHandle)member.Parent).Name;
                // An IOException concerns a whole assembly, so its own message says more than the
                // member's name.
                problems.Add(e is IOException
                    ? e.Message.Trim()
                    : $"{metadata.GetString(owner)}.{metadata.GetString(member.Name)} is missing");
            }
        }
        return problems;
    }
}
