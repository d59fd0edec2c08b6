/// <summary>Not started by the packed list; tests name it in lists of their own.</summary>
public sealed class FailingRoot
{
    public FailingRoot() => throw new InvalidOperationException("no start today");
}
