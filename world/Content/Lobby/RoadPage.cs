/*
 * Builds the window of the road: a wide map inside a clipping frame, a strip that repeats it at a
 * fifth of its size, and the card of one level. Stops is the source for all positions: Feet turns
 * it into places on the whole map, from which Page sets both the lanterns and the dots of the
 * strip. RoadScroll gets what moves with a drag, and RoadWindow gets the containers and parts to
 * fill. AddRegions separately registers the templates of the painted regions under the paths that
 * UIMapItemFadeInLoad uses.
 */
using Engine.Graphics;
using Pbdef;

namespace Velquin.Content.Lobby;

/// <summary>The road: a painted scroll of four regions, the whole of it in small below, and the card of the chosen level.</summary>
internal static class RoadPage
{
    /// <summary>
    /// The paintings, the stops and the strip all go by this size. Four regions make a road of 2160
    /// by 520, which the strip's scale brings down to 432 by 104.
    /// </summary>
    private const float RegionWidth = 540, RegionHeight = 520;
    private const float ScrollLeft = 30, ScrollTop = 84, StripScale = 0.2f;

    /// <summary>A region is loaded when it is this near to the screen.</summary>
    private const float Foresight = 200;

    /// <summary>The feet of the lanterns, from the upper left corner of their region.</summary>
    private static readonly Vector2[][] Stops =
    [
        [new(60, 451), new(116, 342), new(206, 280), new(412, 298), new(458, 412)],
        [new(66, 404), new(150, 286), new(206, 438), new(328, 432), new(456, 312)],
        [new(92, 428), new(186, 338), new(288, 298), new(384, 441), new(474, 338)],
        [new(70, 362), new(188, 450), new(236, 300), new(362, 394), new(456, 346)],
    ];

    /// <summary>The road needs one for each of its levels.</summary>
    public static int LanternCount => Feet.Count();

    private static float RoadWidth => Stops.Length * RegionWidth;

    /// <summary>
    /// Shifts the stops of a region by the widths of those before it, so (66, 404) in the second
    /// region becomes (606, 404). The order matters, since the position in this sequence decides
    /// the level: the sixth foot belongs to row 6.
    /// </summary>
    private static IEnumerable<Vector2> Feet => Stops.SelectMany((stops, index) =>
        stops.Select(stop => stop + new Vector2(index * RegionWidth, 0)));

    [Template(RoadWindow.Id)]
    private static void Page(RectTransform page)
    {
        var window = page.AsWindow<UICommonWindow>();
        page.Block("Lacquer", Palette.Night).Solid().Lattice(0.04f);

        // Taller screens get a margin, wider ones more of the road.
        var band = page.Child("Band").At(0, 0, 1334, 750).Pin(Anchor.MiddleCenter).Widen();
        // Runs from the left margin to the right edge, and grows with a wider screen.
        var frame = band.Child("Frame").At(ScrollLeft, ScrollTop, 1334 - ScrollLeft, RegionHeight).Widen();
        frame.Add<ClipMask>();
        var slack = frame.Child("Slack");
        var map = slack.Block("Map", Palette.Ink).Solid().Sized(RoadWidth, RegionHeight);

        // In this order, so that the scroll has the last word on a drag.
        var limit = map.Add<UISealCopyLimit>();
        var scroll = map.Add<RoadScroll>();
        // The map's direct parent is the slack, so the limit is told to go by the frame, which is
        // what the player sees.
        limit.calcParentWidth = frame;
        scroll.limit = limit;
        scroll.slack = slack;
        // The areas reach 200 past their region on both sides, so they meet the screen before the
        // painting would. The second spans 340 to 1280, while its painting needs 540 to 1080. They
        // count from 1, as the templates of AddRegions do.
        scroll.regions = [.. Stops.Select((_, index) => map.Child($"{index + 1}")
            .At(index * RegionWidth - Foresight, 0, RegionWidth + 2 * Foresight, RegionHeight).Add<UIMapItemFadeInLoad>())];

        // Names, lanterns and party are added after the regions, so that no painting covers them.
        var names = map.Child("Names");
        for (int index = 0; index < Stops.Length; index++)
            RegionName(names.Plate("Name").At(index * RegionWidth + 34, 14, 184, 38));
        var lanterns = map.Child("Lanterns");
        foreach (var (index, foot) in Feet.Index())
        {
            // Rows count from 1 and the index from 0. Adding a stop therefore calls for another
            // row in the table.
            uint level = Require.Row<LEVEL_CONF>((uint)index + 1);
            // The area's corner lies 36 left of the foot and 77 above it (half of 110, plus 22).
            // Lantern's FootX and FootY repeat these numbers, so change them together.
            Lantern(lanterns.Block($"Level{level}", Color.Clear).Sized(72, 110).Around(foot.X, foot.Y - 22));
        }
        var party = map.EmptyChild("Party");

        // Comes after the frame, because brocade and roller cover its edges.
        Mounting(band);
        scroll.back = Arrow(frame, "Earlier", Anchor.UpperLeft, direction: -1);
        scroll.onward = Arrow(frame, "Further", Anchor.UpperRight, direction: 1);
        window.ClosedBy(band.BackButton().Around(73, 36));
        band.Child("Purse").At(870, 0, 464, 70).Pin(Anchor.UpperRight).Purse(withPlus: false);

        var strip = band.Picture("Strip", Art("strip")).At(46, 632).Solid();
        strip.Add<PointerTrigger>();
        var dots = strip.Child("Dots");
        // Made in the same order as the lanterns, so a dot and a lantern with the same index mean
        // the same level. The foot (60, 451) lands on (12, 90.2).
        foreach (Vector2 foot in Feet)
            Dot(dots, 11, Palette.Glow).Around(foot.X * StripScale, foot.Y * StripScale);
        // Added after the dots to lie over them. The larger glow shows as a rim around the smaller
        // red one.
        var here = Dot(strip, 17, Palette.Glow);
        Dot(here, 11, Palette.Cinnabar);
        scroll.view = strip.Picture("View", Art("view")).Fill(-3).Area();

        // The window starts invisible and takes no input; RoadWindow receives the group that can
        // change this.
        var whole = page.Add<CanvasGroup>();
        whole.Alpha = 0;
        whole.Interactable = false;
        page.DrivenBy(new RoadWindow
        {
            whole = whole,
            scroll = scroll,
            lanterns = lanterns,
            regionNames = names,
            dots = dots,
            party = party,
            here = here.Transform,
            head = PartyMark(party),
            litCount = Heading(band.Child("Heading").At(116, 16, 0, 40).Hinged(Anchor.MiddleLeft)),
            card = Card(band.Panel("Card", frets: false).At(512, 592, 804, 146).Pin(Anchor.UpperRight).Solid()),
        });
    }

    /// <summary>Each region has a bundle of its own. Its cut edge reaches over the one before it.</summary>
    [Assets]
    private static void AddRegions()
    {
        foreach (int region in Enumerable.Range(1, Stops.Length))
        {
            var painting = Catalog.Get<Sprite>($"LevelPropelMapItem/{region}/painting");
            // The path is formatted with the loader's own pattern, so that the bundle is found
            // where the loader looks for it.
            Catalog.AddTemplate(string.Format(UIMapItemFadeInLoad.PicturePath, region),
                root => root.Sized(RegionWidth, RegionHeight).Prop("Painting", painting, 0, RegionHeight));
        }
    }

    private static Sprite Art(string id) => Catalog.Get<Sprite>($"Windows/Road/{id}");

    private static Image Dot(Component parent, float size, Color color) =>
        parent.Picture("Dot", Sprites.Widget("diamond")).Sized(size, size).Tinted(color);

    /// <summary>Answers the label that counts the lit lanterns. It follows the title, however long that is.</summary>
    private static Text Heading(RectTransform row)
    {
        // The row comes in with a width of 0 and takes its size from the title and the count. The
        // 44 at the sides of the count leave room for the icon, which stands left of the label.
        row.Hugging(sides: 0).Label("Title", "@Road.Title", TextStyle.Name with { Size = 27, Color = Palette.Glow });
        var count = row.Child("Count").Hugging(sides: 44);
        var label = count.Label("Label", "", TextStyle.Amount with { Size = 17 });
        label.Icon("Icon", "lantern", 32).On(Anchor.MiddleLeft, -19);
        return label;
    }

    private static Button Arrow(RectTransform frame, string name, Anchor corner, int direction)
    {
        // Half of the width of 56, turned inwards by the direction, puts the area flush with its
        // edge: +28 from the left, -28 from the right.
        var area = frame.Block(name, Color.Clear).Sized(56, 96).On(corner, -28 * direction, 126);
        // One picture serves both ways. The mirroring is done on a child, so the clickable area
        // itself is left alone.
        area.Child("Side").Scaled(1, mirrored: direction < 0).Picture("Arrow", Art("more")).Drifting(3, 1.6f);
        return area.Pressable();
    }

    private static void Mounting(RectTransform band)
    {
        // The strips of 20 start at 67 and 601, so both lap 3 over the frame, which spans 84 to
        // 604, and leave no gap.
        foreach (float y in (float[])[ScrollTop - 17, ScrollTop + RegionHeight - 3])
            band.Picture("Brocade", Art("brocade")).At(ScrollLeft, y, 1334 - ScrollLeft, 20).Widen().Type = ImageType.Tiled;
        band.Picture("Roller", Art("roller")).At(ScrollLeft - 28, ScrollTop - 36, 54, RegionHeight + 72);
    }

    private static void RegionName(Image plate) => plate.DrivenBy(new RegionNamePart
    {
        name = plate.Label("Label", "", TextStyle.Name with { Size = 19 }).Fill(18, 0).Centered(),
        padlock = plate.Icon("Lock", "lock", 30).On(Anchor.MiddleLeft, 4).Owner,
    });

    private static void Lantern(Image area)
    {
        // The foot within the area of 72 by 110 that Page places. All pieces are set from it, so
        // that lantern, ring and tags stay on the painted road.
        const float FootX = 36, FootY = 77;
        area.Pressable();
        // Groups the light and the ring, so that one switch shows both. It comes before the lamp
        // to lie behind it.
        var current = area.Child("Current");
        current.Glow("Light", Palette.Lamp).Sized(210, 210).Around(FootX, FootY - 42).Breathing(0.45f, 0.8f, 2.4f);
        current.Prop("Ring", Art("ring"), FootX, FootY);

        // Lit and dark lantern stand on the same point in here, so changing from one to the other
        // does not move it.
        var lamp = area.EmptyChild("Lamp").Around(FootX, FootY);
        var tag = area.Tag("Tag", "", Palette.Wine, 44).Around(FootX, FootY + 18);
        // Moved to the front of the tag's children, which puts it behind the number; otherwise it
        // would cover it.
        var darkTag = tag.Skin("Dark", "tag").Tinted(Palette.Lacquer).With(dark => dark.Transform.MoveFirst());
        var chosen = area.Tag("Chosen", "", Palette.Lamp, 54, size: 16).Around(FootX, FootY + 22);
        var blades = area.Picture("Blades", Art("blades")).Around(FootX + 33, FootY - 22);
        blades.Icon("Icon", "swords", 30);
        area.DrivenBy(new LanternPart
        {
            lamp = lamp,
            lit = lamp.Prop("Lit", Art("lit"), 0, 0).Owner,
            dark = lamp.Prop("Dark", Art("dark"), 0, 0).Owner,
            current = current.Owner,
            blades = blades.Owner,
            chosen = chosen.Owner,
            darkTag = darkTag,
            number = tag.Find<Text>("Label"),
            chosenNumber = chosen.Find<Text>("Label").Tinted(Palette.Seal),
        });
    }

    private static HeadImage PartyMark(RectTransform party)
    {
        // The bobbing is on this inner mark, so the party's own position stays free to be set to a
        // lantern's foot.
        var mark = party.EmptyChild("Mark").Around(0, -66).Bobbing(4, 1.2f);
        mark.Prop("Pointer", Art("pointer"), 0, 0);
        return mark.Portrait("Portrait", Figure.Lancer, 54).Around(0, -39).OfPlayer();
    }

    private static LevelCardPart Card(Image panel)
    {
        // The columns share these: monsters end at 24 + 340 = 364, the divider stands at 366 and
        // the rewards begin at 378.
        const float RowTop = 58, MonsterSize = 52, RewardsLeft = 378;
        var content = panel.Child("Content");
        content.Block("Line", Palette.Brass.WithAlpha(0.5f)).At(26, 49, 552, 1.2f);
        content.Block("Divider", Palette.Brass.WithAlpha(0.5f)).At(RewardsLeft - 12, RowTop + 2, 1.2f, 68);
        content.Label("PowerName", "@Road.Power", TextStyle.Muted).At(416, 18, 80, 26).Right();

        // Six heads fit into the row: 6 * 52 + 5 * 4 = 332 of 340. The one built here is the
        // hidden template.
        var monster = content.Child("Monsters").At(24, RowTop, 340, MonsterSize).InRow(spacing: 4)
            .Child("Monster").Sized(MonsterSize, MonsterSize).Shown(false);
        // Hinged at the upper left, so that scaling to 0.9 keeps this corner in place beside the
        // divider.
        var rewards = content.Child("Rewards").At(RewardsLeft, RowTop + 2, 216, 72).InRow(spacing: 4).Hinged(Anchor.UpperLeft).Scaled(0.9f);
        // The group on the content leaves out the two buttons, which hang on the panel, so fading
        // the content does not fade them. The rewards and the note "Cleared" take the same room,
        // as alternatives. A monster's level is a child of the monster and not of the mirrored
        // portrait, which would turn its text round.
        return panel.DrivenBy(new LevelCardPart
        {
            content = content.Add<CanvasGroup>(),
            number = content.Tag("Number", "", Palette.Lamp, 48, size: 16).At(26, 17).Find<Text>("Label").Tinted(Palette.Seal),
            name = content.Label("Name", "", TextStyle.Name with { Size = 22 }).At(84, 14, 330, 32),
            power = content.Label("Power", "", TextStyle.Amount).At(498, 18, 80, 26).Right(),
            monster = monster.DrivenBy(new MonsterPart
            {
                head = monster.Portrait("Portrait", Figure.Tiger, MonsterSize, quality: 2).Scaled(1, mirrored: true).Find<Image>("Head"),
                level = monster.Tag("Level", "", Palette.Wine, 50).On(Anchor.LowerCenter, 0, 8).Find<Text>("Label"),
            }),
            reward = rewards.Slot("Reward", quality: 1).Shown(false).AsPart(pressable: false),
            rewards = rewards.Owner,
            cleared = content.Paragraph("Cleared", "@Road.Cleared", TextStyle.Muted).At(RewardsLeft, RowTop, 204, 72).Owner,
            march = Way("March", "@Lobby.March", "swords"),
            rehearse = Way("Rehearse", "@Road.Rehearse", "mask"),
        });

        // Both ways lie at the same spot, so the one shown decides what a click there does.
        Button Way(string name, string text, string icon) => panel.Button(name, text, ButtonKind.Lit, 192, 64, icon).At(592, 38);
    }
}
