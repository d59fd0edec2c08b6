/*
 * Places the sample controls on cards under one canvas group and wires most of them to something
 * that visibly changes. The knobs hang on the page outside that group, so they still work when the
 * group has barred everything inside it.
 */
namespace Velquin.Content.Gallery;

/// <summary>Every control but the input field, which has a page of its own.</summary>
internal static class ControlsPage
{
    [Page(Chapter.Engine, "Controls", "Buttons, toggles, sliders and dropdowns. A canvas group can bar all of them at once.")]
    private static void Page(RectTransform page)
    {
        var controls = page.Child("Controls").Add<CanvasGroup>().Area();
        var buttons = controls.Card("Buttons", 0, 0).InColumn(spacing: 14, padding: 4);
        foreach (var kind in Enum.GetValues<ButtonKind>())
            buttons.Button($"{kind}", $"{kind}", kind, 190, 44);

        var toggles = controls.Card("Toggles", 1, 0);
        var lantern = toggles.Icon("Lantern", "lantern", 110).At(110, 20);
        // The negative margin lets the glow reach 40 past the lantern on each side, 190 across
        // instead of 110.
        var light = lantern.Glow("Light", Palette.Lamp.WithAlpha(0.6f)).Fill(-40);
        toggles.Switch("Lit", isOn: true).At(14, 60).Drives(glow => glow.IsEnabled, light);
        // This switches the lantern's whole object, and the glow goes with it as its child. The
        // switch above touches only the glow.
        toggles.CheckBox("Hung", "Hang the lantern", 210, isOn: true).At(14, 180).Drives(image => image.Owner.Active, lantern);

        var groups = controls.Card("One of a group", 2, 0);
        var gear = groups.Segments("Gear", 70, "sabre", "helm", "boots").At(13, 10);
        // Segments are found by their number as a name, "0" to "2", so this list must keep the
        // order of the one above. The three icons share one place, and the group leaves one of
        // them showing.
        foreach (var (number, icon) in ((string[])["sabre", "helm", "boots"]).Index())
            gear.Find<Toggle>($"{number}").Drives(image => image.IsEnabled, groups.Icon(icon, icon, 96).Around(118, 120));
        groups.Segments("Speed", 70, "x1", "x2", "x4").At(13, 190);

        var sliders = controls.Card("Sliders", 0, 1, columns: 2);
        var hero = sliders.Child("Place").At(300, 0, 200, 230).Actor("Hero", Figure.Archer, 0.8f).Around(100, 220);
        var dials = sliders.Child("Dials").At(20, 24, 223, 200).InColumn(spacing: 12);
        // Two bindings on one dial keep the hero's proportions.
        dials.Dial("Smooth", 0.4f, 1, 0.8f).Drives(area => area.LocalScale.X, hero).Drives(area => area.LocalScale.Y, hero);
        dials.Dial("Whole numbers", -20, 20, 0).Drives(area => area.LocalEulerAngles.Z, hero);

        var choice = controls.Card("Dropdown", 2, 1).InColumn();
        choice.Pick("Server", "琥珀渡 Amber Ferry", "枫叶关 Maple Pass", "幽冥泽 Nether Marsh", "雪天 Snow Heaven");

        var knobs = page.Knobs();
        var group = controls.Get<CanvasGroup>()!;
        knobs.Flag("Interactable", true).Drives(all => all.Interactable, group);
        knobs.Flag("Take the pointer", true).Drives(all => all.TakesPointers, group);
    }
}
