/// <summary>Replaces a compiled method as it starts.</summary>
public sealed class SampleRoot
{
    public static string PatchedPath(string runtimeName) =>
        "patched/" + Hotfixer.CallOriginMethod("glib.GPluginUtils", "GetRuntimePdbPath", null, [runtimeName]);

    public void __Init()
    {
        // GetMethod with a bare name finds public methods only, so PatchedPath must stay public
        // and without overloads; a private one would yield null here.
        Hotfixer.FixMethod("glib.GPluginUtils", "GetRuntimePdbPath", typeof(SampleRoot).GetMethod(nameof(PatchedPath)));
        CommonLibInitializer.Tell("sample started");
    }
}
