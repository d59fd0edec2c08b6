namespace glib;

/// <summary>A name that scripts refer to. It evaluates nothing.</summary>
public static class Eval
{
    public static string Do(string? url) => "";
}
