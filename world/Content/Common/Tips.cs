/*
 * Lays out two kinds of message: a banner at the top edge whose text runs inside a mask, and a
 * stack of tips copied from one hidden item. The components get references to these parts and do
 * the showing.
 */
namespace Velquin.Content;

/// <summary>Short messages to the player. They let all input through, but for a click on the banner.</summary>
internal static class Tips
{
    private static readonly TextStyle Message = TextStyle.Strong with { Size = 18 };

    [Template(TopTip.TemplatePath)]
    private static void Banner(RectTransform root)
    {
        var panel = root.Plate("Panel").Sized(620, 56).On(Anchor.UpperCenter).Hinged(Anchor.UpperCenter);
        panel.RectTransform.AnchoredPosition = new Vector2(0, -5);
        panel.Glow("Light", Palette.Lamp.WithAlpha(0.14f)).Fill(40, 3);
        var mask = panel.Child("Mask").At(30, 8, 560, 40).Add<ClipMask>();
        // As large as the mask and hinged on the left, so the start of a long text stays put while
        // the rest reaches past the mask.
        mask.Label("Message", "", Message with { Color = Palette.Lamp }).At(0, 0, 560, 40).Pin(Anchor.MiddleLeft).Hinged(Anchor.MiddleLeft);

        var tip = root.Add<TopTip>();
        tip.panel = panel.RectTransform;
        tip.mask = mask.Owner;
        tip.clickBtn = panel.Solid().Add<Button>();
    }

    [Template(WinID.UIGlobalScrollingTips)]
    private static void Stack(RectTransform root)
    {
        root.Add<GlobalCanvasLayout>();
        var stack = root.EmptyChild("Stack").On(Anchor.MiddleCenter, 0, -200);
        var item = stack.Tip("Item", "").Sized(320, 36).Shown(false);
        // Set on the group, so it holds for everything inside the item.
        item.Add<CanvasGroup>().TakesPointers = false;
        item.Add<CommonScrollingTipsItem>()._textMessage = item.Find<Text>("Label");

        var tips = stack.Add<CommonScrollingTips>();
        tips._itemTemplate = item.Owner;
        root.Add<UIGlobalScrollingTips>()._commonScrollingTips = tips;
    }
}
