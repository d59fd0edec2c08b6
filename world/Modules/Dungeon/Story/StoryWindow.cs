/// <summary>
/// The lamp keeper speaks. <c>String0</c> has the text keys of his pages and <c>String1</c> those of the answers, if there are any,
/// each joined by ";". The window closes with the number of the answer, counted from 1.
/// </summary>
public sealed class StoryWindow : Part
{
    private const float SlideIn = 80, SlideSeconds = 0.35f;

    public required PlayText typist;
    public required Button page, skip;
    public required RectTransform speaker;
    public required Component talking;
    public required SceneObject next;
    public required Transform answers;

    private Queue<string> _pages = [];
    private string[] _answers = [];
    private bool _isTyping;

    public void OnOpen(ParamDataBusFull data)
    {
        _pages = new(data.String0!.Split(';'));
        _answers = data.String1!.Split(';', StringSplitOptions.RemoveEmptyEntries);
        typist.m_CallBack = EndPage;
        page.Clicked.Add(Turn);
        skip.Clicked.Add(() => Close(null));
        foreach (var (index, answer) in answers.GetAllBelow<Button>(inactive: true).Index())
            answer.Clicked.Add(() => Close(index + 1));

        float home = speaker.AnchoredPosition.X;
        speaker.AnchoredPosition -= Vector2.UnitX * SlideIn;
        speaker.TweenAnchoredPosition(TweenAxis.X, home, SlideSeconds).Ease(Ease.OutBack);
        Turn();
    }

    private void Turn()
    {
        if (_isTyping)
        {
            typist.ShowDefaultValueImmedity();
            EndPage();
        }
        else if (_pages.TryDequeue(out string? key))
        {
            // The typist would widen plain spaces. The lines are broken in the texts, so that no word jumps while it is typed.
            typist.Play(Words.Of(key).Replace(' ', '\u00A0'));
            ShowTyping(true);
        }
        else if (_answers.Length == 0)
        {
            Close(null);
        }
    }

    private void EndPage()
    {
        ShowTyping(false);
        if (_pages.Count > 0)
            return;

        foreach (var (index, key) in _answers.Index())
        {
            next.Active = false;
            answers.Child(index).Owner.Active = true;
            answers.Child(index).GetBelow<Text>()!.Content = Words.Of(key);
        }
    }

    private void ShowTyping(bool isTyping)
    {
        _isTyping = isTyping;
        talking.IsEnabled = isTyping;
        next.Active = !isTyping;
    }

    private void Close(int? answer)
    {
        if (sceneObject.Get<UIWin>() is { IsOpened: true } window)
            window.Close(answer);
    }
}
