/// <summary>One answer in a story. It is lit under the pointer, and stays so once it has been chosen.</summary>
public sealed class AnswerPart : Part
{
    public required Button button;
    public required CanvasGroup group;

    /// <summary>The label, and what covers it and its plate when it is lit.</summary>
    public required Text label, litLabel;
    public required SceneObject lit;

    private bool _isChosen;

    public void OnCreate() => button.StateChanged.Add(state => lit.Active = _isChosen || state != ControlState.Normal);

    public void Show(string words, Action onChosen)
    {
        label.Content = words;
        litLabel.Content = words;
        IsShown = true;
        button.Clicked.Add(() =>
        {
            _isChosen = true;
            lit.Active = true;
            onChosen();
        });
    }
}
