namespace Velquin.ContentPacker;

/// <summary>Gathers what is wrong in one run, so that all of it is told at once.</summary>
internal sealed class MistakeList
{
    private readonly List<ContentException> _mistakes = [];

    public void Add(ContentException mistake) => _mistakes.Add(mistake);

    /// <summary>Does work that this line asked for. A mistake ends only that.</summary>
    public void Run(SourceLine line, Action work)
    {
        try
        {
            line.Run(work);
        }
        catch (ContentException mistake)
        {
            Add(mistake);
        }
    }

    /// <summary>Comes before work that would only fail for the same reasons.</summary>
    public void ThrowIfAny()
    {
        if (_mistakes is [var first, .. var others])
            throw new ContentException(first.Message, first.File, first.Line) { Others = others };
    }
}
