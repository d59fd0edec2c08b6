using Engine.Scene;
using Engine.UI;

/// <summary>A development aid: shows what the word filter makes of a text.</summary>
public sealed class Testword : Component
{
    public InputField Input = null!;
    public Button btn = null!;
    public Text stateText = null!;

    public override void FirstFrame() => btn.Clicked.Add(Click);

    public void Click() =>
        stateText.Content = (SystemUtil.IsInvaild(Input.Content) ? "有非法字符--->>" : "没有非法数字--->>") + SystemUtil.Filter(Input.Content);
}
