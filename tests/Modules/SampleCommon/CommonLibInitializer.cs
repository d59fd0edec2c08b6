/// <summary>The common library of the samples.</summary>
public sealed class CommonLibInitializer
{
    /// <summary>The tests read these lines from the console.</summary>
    public static void Tell(string what) => Debug.Log("sample: " + what);

    public void __Init() => Tell("common started");
}
