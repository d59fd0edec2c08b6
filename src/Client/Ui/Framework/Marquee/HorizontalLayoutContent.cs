using Engine.Scene;
using Engine.Text;
using Engine.UI;

/// <summary>Aligns a row once its text is known: in the middle, or at the top when the text is as tall as the row.</summary>
[NeedsRectTransform]
public sealed class HorizontalLayoutContent : Component
{
    private RowLayout? group;
    private Text? text;
    private bool isSeted = true;

    public override void FirstFrame()
    {
        group = this.Get<RowLayout>();
        text = this.GetBelow<Text>();
        isSeted = false;
    }

    public override void EachFrame()
    {
        if (isSeted || group == null || text == null || string.IsNullOrEmpty(text.Content))
            return;

        float textHeight = text.RectTransform.Rect.Height;
        float rowHeight = ((RectTransform)Transform).Rect.Height;
        if (textHeight == 0 || rowHeight == 0)
            return;

        group.ChildAlignment = textHeight >= rowHeight ? Anchor.UpperLeft : Anchor.MiddleLeft;
        isSeted = true;
    }
}
