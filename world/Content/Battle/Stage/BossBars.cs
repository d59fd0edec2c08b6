/*
 * Builds the extra display for a guild boss and wires it into a BattleGuildBossDropManager.
 * BossBar makes the manager and its hidden content, AddBar the harm bar with the count of boxes,
 * and Shelf the places where boxes come to rest. The field must have been built before, since the
 * point from which boxes fly is hung on its boss.
 */
using Engine.Graphics;

namespace Velquin.Content.Battle;

/// <summary>
/// What a fight with the guild's boss adds to the screen: the bar of harm under the curtain, and a shelf for the boxes it earns.
/// </summary>
internal static class BossBars
{
    /// <summary>
    /// Wells, slots and the plate's width follow from these two: 6 * 64 + 20 = 404. A pitch of 64
    /// leaves 10 between wells of 54.
    /// </summary>
    private const int Slots = 6;
    private const float SlotPitch = 64;

    /// <summary>
    /// Fills the parent, and is hidden until <see cref="BattleGuildBossDropManager.InitContent"/>. Boxes fly from the field's boss.
    /// </summary>
    public static BattleGuildBossDropManager BossBar(this Component parent, RectTransform field)
    {
        var boss = parent.Child(nameof(BattleRecordPlayerTimelineContext.GuildBossDropManager)).Add<BattleGuildBossDropManager>();
        // Only the content is hidden, not the manager's own object, so the manager stays active
        // and can show it.
        var content = boss.Child("Content").Shown(false);
        boss.content = content.Owner;
        boss.parentTrans = field.Find<Transform>(nameof(BattleRecordPlayerTimelineContext.BattleBoss)).EmptyChild("Chest", 190, -150);
        AddBar(boss, content.Picture("Bar", Art("boss-frame")).Sized(666, 48).On(Anchor.UpperCenter, 0, 108));

        BoxShelf shelf = Shelf(content.Plate("Shelf").Sized(Slots * SlotPitch + 20, 72).On(Anchor.LowerCenter, 0, -44));
        boss.guildPrizePosObj = [.. shelf.slots.Select(slot => slot.Owner)];
        var box = content.EmptyChild("Box");
        box.Glow("Light", Palette.Lamp).Sized(84, 84);
        box.Picture("Picture", Art("box")).Sized(50, 41);
        boss.guildPrizeTemplete = box.Owner;
        return boss;
    }

    private static Sprite Art(string id) => Catalog.Get<Sprite>($"Battle/Prizes/{id}");

    /// <summary>
    /// Wells and slots have the same number and order, so slot i belongs to well i. The slots get
    /// no place here, unlike the wells.
    /// </summary>
    private static BoxShelf Shelf(OImage plate)
    {
        var shelf = plate.Add<BoxShelf>();
        shelf.wells = [.. Enumerable.Range(0, Slots).Select(Well)];

        // After all the wells, so that no box flies behind one.
        shelf.slots = [.. shelf.wells.Select(_ => plate.EmptyChild("Slot"))];
        return shelf;

        // Centres the row: the wells lie at (0 - 2.5) * 64 = -160 up to 160. The 2f matters, since
        // whole-number division would give 2 and push the row 32 to the right.
        Transform Well(int index) => plate.Picture("Well", Sprites.Widget("slot-empty")).Sized(54, 54)
            .On(Anchor.MiddleCenter, (index - (Slots - 1) / 2f) * SlotPitch).Transform;
    }

    private static void AddBar(BattleGuildBossDropManager boss, OImage bar)
    {
        // From back to front: the rest, the part ahead, the part done, then the flash, which is
        // transparent at first. The progress text comes last, so nothing in the bar covers it.
        boss.guildSliceBg = bar.Picture("Rest", Art("boss-rest"));
        boss.guildProcessRed = bar.Picture<UIFillSlicedImage>("Ahead", Art("boss-ahead"));
        boss.guildProcessGreen = bar.Picture<UIFillSlicedImage>("Done", Art("boss-done"));
        var flash = bar.Picture("Flash", Art("boss-ahead")).Tinted(Color.White.WithAlpha(0));
        boss.guildProcessText = bar.Label("Progress", "", TextStyle.Count with { Size = 20 }).Centered();

        bar.Plate("Sign").Sized(50, 50).On(Anchor.MiddleLeft, -10).Icon("Icon", "swords", 38);
        var earned = bar.Skin("Earned", "pill").Sized(88, 34).On(Anchor.MiddleRight, 60);
        var amount = TextStyle.Amount with { Size = 22 };
        earned.Label("Times", "x", amount).At(0, 0, 48, 34).Right();
        boss.guildPrizeCount = earned.Label("Count", "0", amount).At(49, 0, 36, 34);
        bar.Picture("Box", Art("box")).Sized(62, 51).On(Anchor.MiddleRight, 12, -1);

        // Sits on the pill but is given the flash over the whole bar as well. It shares its label
        // with the manager's guildPrizeCount, and that joins the two.
        var pop = earned.Add<PopOnChange>();
        pop.label = boss.guildPrizeCount;
        pop.flash = flash;
        pop.growth = 0.5f;
        pop.seconds = 0.25f;
    }
}
