namespace glib;

/// <summary>Evaluates nothing.</summary>
[ForScripts]
public static class Eval
{
    public static string Do(string? url) => "";
}
