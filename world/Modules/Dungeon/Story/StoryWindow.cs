/// <summary>
/// The lamp keeper speaks. <c>String0</c> has the text keys of his pages, <c>String1</c> those of the answers, if there are any, and
/// <c>String2</c> those of his replies, each joined by ";". The window closes with the number of the answer, counted from 1.
/// </summary>
public sealed class StoryWindow : Part
{
    private const float ChosenSeconds = 0.25f, AnswersFadeSeconds = 0.14f;

    public required SpokenText text;
    public required Button page, skip;
    public required SceneObject next;

    /// <summary>Its children are the answers.</summary>
    public required CanvasGroup answers;

    private Queue<string> _pages = [];
    private (string Answer, string Reply)[] _choices = [];
    private bool _isTyping;
    /// <summary>
    /// Stays null until an answer is picked, so a window that is skipped before that, or that asks
    /// nothing, closes with null.
    /// </summary>
    private int? _chosen;

    public void OnOpen(ParamDataBusFull data)
    {
        _pages = new(KeysIn(data.String0));
        // Answers and replies pair up by position, and Zip stops at the shorter list: three
        // answers with two replies give two choices.
        _choices = [.. KeysIn(data.String1).Zip(KeysIn(data.String2))];
        text.typist.m_CallBack = EndPage;
        page.Clicked.Add(Turn);
        skip.Clicked.Add(Close);
        Turn();
    }

    private static string[] KeysIn(string? joined) => joined?.Split(';', StringSplitOptions.RemoveEmptyEntries) ?? [];

    /// <summary>
    /// A tap while a page types only completes it; the next tap goes on. Once the answers are shown
    /// the queue is empty but choices remain, so a tap on the page does nothing.
    /// </summary>
    private void Turn()
    {
        if (_isTyping)
        {
            text.typist.ShowDefaultValueImmedity();
            EndPage();
        }
        else if (_pages.TryDequeue(out string? key))
        {
            BeginPage(key);
        }
        else if (_choices.Length == 0)
        {
            Close();
        }
    }

    private void BeginPage(string key)
    {
        text.Say(Localized.Of(key));
        _isTyping = true;
        next.Active = false;
    }

    private void EndPage()
    {
        _isTyping = false;
        // Only the last page asks: with two pages and some answers, one page is still queued when
        // the first ends, none when the second does.
        bool asks = _pages.Count == 0 && _choices.Length > 0;
        next.Active = !asks;
        if (!asks)
            return;

        AnswerPart[] parts = Below<AnswerPart>(answers.Transform);
        foreach (var (index, choice) in _choices.Index())
            parts[index].Show(Localized.Of(choice.Answer), () => Choose(parts, index));
    }

    private void Choose(AnswerPart[] parts, int index)
    {
        _chosen = index + 1;
        answers.TakesPointers = false;
        foreach (AnswerPart other in parts.Where(part => part != parts[index]))
            other.group.TweenAlpha(0, ChosenSeconds);
        answers.TweenAlpha(0, AnswersFadeSeconds).Delay(ChosenSeconds).OnStart(() =>
        {
            // The reply's key is read before the choices are emptied. With no choices left, the
            // reply ends like a plain last page, and the next tap closes the window.
            BeginPage(_choices[index].Reply);
            _choices = [];
        });
    }

    private void Close()
    {
        if (sceneObject.Get<UIWin>() is { IsOpened: true } window)
            window.Close(_chosen);
    }
}
