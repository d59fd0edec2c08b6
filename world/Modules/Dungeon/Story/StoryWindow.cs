/// <summary>
/// The lamp keeper speaks. <c>String0</c> has the text keys of his pages and <c>String1</c> those of the answers, if there are any,
/// each joined by ";". The window closes with the number of the answer, counted from 1.
/// </summary>
public sealed class StoryWindow : Part
{
    private const float ChosenSeconds = 0.25f;

    private static readonly Color Lit = Color.FromRgb(0xFFDD94);

    public required SpokenText text;
    public required Button page, skip;
    public required SceneObject next;

    /// <summary>Its children are buttons, each with a label and a canvas group.</summary>
    public required CanvasGroup answers;

    private Queue<string> _pages = [];
    private string[] _answers = [];
    private bool _isTyping;
    private int? _chosen;

    private Button[] AnswerButtons => answers.GetAllBelow<Button>(inactive: true);

    public void OnOpen(ParamDataBusFull data)
    {
        _pages = new(data.String0!.Split(';'));
        _answers = data.String1!.Split(';', StringSplitOptions.RemoveEmptyEntries);
        text.typist.m_CallBack = EndPage;
        page.Clicked.Add(Turn);
        skip.Clicked.Add(Close);
        foreach (var (index, answer) in AnswerButtons.Index())
            SetUp(answer, index + 1);
        Turn();
    }

    private void SetUp(Button answer, int number)
    {
        Image face = answer.Get<Image>()!;
        Text label = answer.GetBelow<Text>(inactive: true)!;
        Color plain = label.Color;
        answer.Clicked.Add(() => Choose(answer, number));
        answer.StateChanged.Add(state =>
        {
            bool isLit = state != ControlState.Normal || _chosen == number;
            face.OverrideSprite = isLit ? answer.HoveredSprite : null;
            label.Color = isLit ? Lit : plain;
        });
    }

    private void Turn()
    {
        if (_isTyping)
        {
            text.typist.ShowDefaultValueImmedity();
            EndPage();
        }
        else if (_pages.TryDequeue(out string? key))
        {
            text.Say(Words.Of(key));
            _isTyping = true;
            next.Active = false;
        }
        else if (_answers.Length == 0)
        {
            Close();
        }
    }

    private void EndPage()
    {
        _isTyping = false;
        bool asks = _pages.Count == 0 && _answers.Length > 0;
        next.Active = !asks;
        if (!asks)
            return;

        foreach (var (button, key) in AnswerButtons.Zip(_answers))
        {
            button.Owner.Active = true;
            button.GetBelow<Text>()!.Content = Words.Of(key);
        }
    }

    private void Choose(Button answer, int number)
    {
        _chosen = number;
        answers.TakesPointers = false;
        foreach (Button other in AnswerButtons.Where(button => button != answer))
            other.Get<CanvasGroup>()!.TweenAlpha(0, ChosenSeconds);
        Tween.After(ChosenSeconds, Close).EndsWith(answers);
    }

    private void Close()
    {
        if (sceneObject.Get<UIWin>() is { IsOpened: true } window)
            window.Close(_chosen);
    }
}
