namespace Velquin.ContentPacker;

/// <summary>A line of a source file; line 0 is the file as a whole.</summary>
internal readonly record struct Place(string File, int Line = 0)
{
    /// <summary>Does work that this place asked for: whatever fails in it becomes a mistake that has a place.</summary>
    public T Run<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (Exception failure)
        {
            throw ContentException.In(File, Line, failure);
        }
    }

    public void Run(Action work) => Run(() =>
    {
        work();
        return true;
    });
}
