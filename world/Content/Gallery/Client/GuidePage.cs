/*
 * Sets up three lockable entries, one step with a hint, and a list of events, and connects them to
 * GuideDemo. The entries and the step's button carry guide components with which they announce
 * themselves; the demo holds these components and the paragraph for the events. The knobs lock or
 * open the entries through the demo, but repeat the step by calling the trigger directly.
 */
namespace Velquin.Content.Gallery;

/// <summary>The hooks by which a guide finds its targets and locks what is not open yet, and the events that they raise.</summary>
internal static class GuidePage
{
    [Page(Chapter.Client, "Guide", "Elements announce themselves to the guide's script. A click on a locked entry is only reported.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<GuideDemo>();
        var entries = page.Card("Locked entries", 0, 0, 2);
        demo.Entries = [entries.Entry(1, "tower", "Tower"), entries.Entry(2, "dungeon", "Dungeon"), entries.Entry(3, "market", "Market")];
        entries.Note("The script locks two of them as they announce themselves.");

        var step = page.Card("A step of the guide", 0, 1, 2);
        // The hint fills the whole card, so it must not take pointers, or it could keep clicks
        // from the button. It starts both switched off and transparent.
        var hint = step.Child("Hint").Fill().Shown(false).Add<CanvasGroup>().With(group => (group.Alpha, group.TakesPointers) = (0, false));
        hint.Glow("Light", Palette.Lamp.WithAlpha(0.5f)).Sized(320, 170).Around(253, 125);
        hint.Tip("Bubble", "Light the lantern").Sized(230, 40).Around(253, 50).Bobbing(4, 1.4f);
        // The component sits on the card and only points at the hint, since the hint itself starts
        // switched off.
        demo.Hint = step.Add<GuideItemShow>().With(show => show.targetObj = hint);
        demo.Target = step.Button("Light", "Light it", ButtonKind.Lit).Around(253, 125).Add<GuideTriggerItem>();
        demo.Target.currentTriggerType = GuideTriggerItem.GuideTriggerType.OnEnableDelayTime;
        step.Note("The hint comes when the player hesitates, and goes with the first click.");

        demo.Events = page.Card("Events", 2, 0, 1, 2).Paragraph("Lines", "", TextStyle.Body with { Size = 14 }).Fill(6, 4);

        var knobs = page.Knobs();
        knobs.Push("Open the entries", ButtonKind.Lit).Calls(demo, nameof(demo.Open));
        knobs.Push("Grey them").Calls(demo, nameof(demo.Lock), false);
        // Greying and hiding are one method; the flag is true for hiding.
        knobs.Push("Hide them").Calls(demo, nameof(demo.Lock), true);
        knobs.Push("Repeat the step").Calls(demo.Target, nameof(GuideTriggerItem.TriggerImmeaditely));
    }

    private static GuideActionModeItem Entry(this RectTransform card, int id, string icon, string caption)
    {
        // The id also sets the place: 1, 2 and 3 stand at 113, 253 and 393, centred about 253.
        var place = card.Child(caption).Sized(84, 84).Around(253 + (id - 2) * 140, 92);
        var sign = place.Sign("Sign", icon, caption, size: 84);
        // The guide component sits on the outer place and controls the sign inside it, so hiding
        // the sign leaves the component itself active.
        return place.Add<GuideActionModeItem>().With(entry =>
            (entry.SystemIniteId, entry.SystemControllObj, entry.SystemControllClickBtn) = (id, sign.Owner, sign));
    }
}
