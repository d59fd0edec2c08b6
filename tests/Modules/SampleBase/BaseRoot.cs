/// <summary>Starts the module that the other sample stands on.</summary>
public sealed class BaseRoot
{
    public void __Init() => Debug.Log("sample: base started");
}

/// <summary>Not started by the packed list; tests name it in lists of their own.</summary>
public sealed class FailingRoot
{
    public FailingRoot() => throw new InvalidOperationException("no start today");
}
