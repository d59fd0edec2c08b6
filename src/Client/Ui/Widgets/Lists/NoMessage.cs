using Engine.Scene;
using Engine.UI;

/// <summary>The bubble of an empty list's placeholder, which grows with its words.</summary>
public sealed class NoMessage : Component
{
    private const float minWidth = 258, padding = 56, lineWidth = 14;

    public RectTransform textFrame = null!;
    public Text text = null!;

    /// <summary>Where the picture stands.</summary>
    public Transform spine = null!;
    public SceneObject darkBg = null!, lightBg = null!;

    public override void Created() => textFrame.Owner.Active = false;

    /// <summary>An empty message hides the bubble.</summary>
    public void SetText(string? message, NoMessageWrapper.TextBgType textBgType)
    {
        textFrame.Owner.Active = !string.IsNullOrEmpty(message);
        if (!textFrame.Owner.Active)
            return;

        text.Content = message!;
        float steps = MathF.Ceiling(Math.Max(0, text.PreferredWidth + padding - minWidth) / lineWidth);
        textFrame.SizeDelta = textFrame.SizeDelta with { X = minWidth + steps * lineWidth };
        darkBg.Active = textBgType == NoMessageWrapper.TextBgType.Dark;
        lightBg.Active = textBgType == NoMessageWrapper.TextBgType.Light;
    }
}
