/*
 * Builds one page of widgets that hold a choice and connects them to a ChoicesDemo on the page.
 * Page adds the demo first and passes it on; Tabs, All and the code for the last two cards store
 * in its fields the widgets and scripts they make. Date instead gathers its three wheels in a
 * DatePickerGroup on its own card.
 */
namespace Velquin.Content.Gallery;

/// <summary>Widgets that hold a choice.</summary>
internal static class ChoicesPage
{
    [Page(Chapter.Client, "Choices", "Tabs, one of them locked; a toggle for all rows; a button of two faces; wheels to drag to a date.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<ChoicesDemo>();
        Tabs(page.Card("Tabs", 0, 0, columns: 2), demo);
        Date(page.Card("A date", 2, 0, columns: 2), demo);
        All(page.Card("All or some", 0, 1), demo);

        var swap = page.Card("Two faces", 1, 1);
        demo.Swap = swap.Icon("Swap", "lock", 104).AboveNote().Pressable().Add<SwapToggle>();
        demo.Swap.onSprite = Sprites.Icon("lock");
        demo.Swap.notOnSprite = Sprites.Icon("key");
        swap.Note("Click it: the heroes beside it lose and win their stars.");

        var joint = page.Card("The heroes of a joint skill", 2, 1, columns: 2);
        Image[] heroes = [.. new[] { Figure.Lancer, Figure.Healer, Figure.Dancer }
            .Select((figure, index) => joint.Portrait("Hero", figure, 104, quality: 4).Around(103 + 150 * index, 96))];
        demo.Joint = joint.Add<CombineSkillTemplateProperty>();
        demo.Joint.heros = [.. heroes.Select(hero => hero.Owner)];
        // Blocks without area, one for each portrait and in the same order as heros. Each marks a
        // point in the middle of its portrait, 104 / 2 = 52, and 24 below the foot.
        demo.Joint.qualityPoints = [.. heroes.Select(hero => hero.Block("Stars", Color.White).Sized(0, 0).Around(52, 128).Scaled(1.5f))];
    }

    private static void Tabs(RectTransform card, ChoicesDemo demo)
    {
        demo.Tabs = card.Tabs("Tabs", 480, 42).At(12, 4);
        foreach (string name in (string[])["He", "She", "Locked"])
            demo.Tabs.Tab(name, name, 130);

        var portrait = card.Child("Portrait").Sized(72, 72).Around(253, 150).Scaled(1.8f);
        portrait.Skin("Back", "portrait-back");
        demo.Sex = portrait.Add<SexClassify>();
        // In the order of the tabs He and She; the picture starts with the first of them.
        demo.Sex.sp = [Sprites.Head(Figure.Guard), Sprites.Head(Figure.Dancer)];
        demo.Sex.img = portrait.Picture("Head", Sprites.Head(Figure.Guard));
        // Added after the head so that it lies over its edge.
        portrait.Skin("Ring", "portrait-ring-brass");
    }

    private static void Date(RectTransform card, ChoicesDemo demo)
    {
        var group = card.Add<DatePickerGroup>();
        foreach (DateType type in (DateType[])[DateType._year, DateType._month, DateType._day])
        {
            // The number of the enum member sets the place, so a value of 1 puts the wheel at 16 +
            // 162 = 178.
            var wheel = card.Inset($"{type}").At(16 + 162 * (int)type, 4, 150, 226).Solid().Add<DatePicker>();
            // Centred on the wheel, as 90 + 46 / 2 = 113 is half of 226, and added before Rows so
            // that the texts are drawn over it.
            wheel.Skin("Chosen", "row-chosen").At(6, 90, 138, 46);
            wheel._dateType = type;
            wheel._itemParent = wheel.Child("Rows").InColumn(spacing: 0, padding: 3);
            var row = wheel.Child("Row").Sized(140, 44);
            row.Label("Text", "", TextStyle.Amount with { Size = 26 }).Centered();
            // The wheel gets this one blank row, which lies beside the still empty Rows column and
            // not in it.
            wheel._itemObj = row.Owner;
            group._datePickerList.Add(wheel);
        }
    }

    private static void All(RectTransform card, ChoicesDemo demo)
    {
        demo.All = card.CheckBox("All", "Take everything", 210).At(10, 0).Add<SelectAllMainToggle>();
        foreach (var (index, icon) in ((string[])["peach", "ingot", "potion"]).Index())
        {
            var row = card.Inset(icon).At(6, 40 + 54 * index, 223, 48).Pressable(shrinks: false);
            row.Icon("Icon", icon, 36).Around(70, 24);
            row.Label("Name", char.ToUpperInvariant(icon[0]) + icon[1..]).Fill(100, 0, 0, 0);
            var mark = row.Picture("Check", Sprites.Widget("check")).Tinted(Palette.Lamp).Around(24, 24).Add<SelectAllSubToggle>();
            // The whole row takes the click and passes it to the script on its check mark.
            row.Calls(mark, nameof(mark.ChangeSelect));
        }

        demo.Progress = card.Add<ProgressCompontent>();
        demo.Progress.Progress = card.Block("Track", Palette.Ink).At(8, 217, 160, 6).Block("Fill", Palette.Gold);
        // A filled image can show just a part of itself, so the bar can grow from one side without
        // being resized.
        demo.Progress.Progress.Type = ImageType.Filled;
        demo.Progress.Progress.FillMethod = FillMethod.Horizontal;
        demo.Progress.Depict = card.Label("Count", "", TextStyle.Amount with { Size = 16 }).At(170, 208, 56, 24).Right();
    }
}
