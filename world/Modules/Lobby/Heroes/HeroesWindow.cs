/// <summary>The heroes: the roster, the chosen one on the stage, three pages about that one, and the way to the next level.</summary>
public sealed class HeroesWindow : LivePart
{
    public required RosterEntryPart rosterEntry;
    public required HeroStagePart stage;
    public required TabGroup tabs;

    /// <summary>Its children are the pages, in the order of the tabs.</summary>
    public required Transform pages;
    public required AttributePart attribute;
    public required SkillPart skill;
    public required Text origin, story, goal;
    public required PricePart price;
    public required Button raise;

    private PartList<RosterEntryPart> _roster = null!;
    private PartList<AttributePart> _attributes = null!;
    private PartList<SkillPart> _skills = null!;
    private PartList<PricePart> _prices = null!;
    /// <summary>
    /// The serials by falling power, as they stood when the window was created. Refresh only reads
    /// them, so a later gain in power moves nobody.
    /// </summary>
    private ulong[] _order = [];
    private ulong _chosen;

    protected override string[] Keys => [UserDataKey.serverheroInfo, UserDataKey.golds, UserDataKey.player_hero_exp];

    /// <summary>
    /// Looked up by serial each time, so no old HeroItem is held on to. It is null when no hero has
    /// that serial.
    /// </summary>
    private HeroItem? Chosen => PlayerData.Heroes.FirstOrDefault(hero => hero.BasePartData!.Sid == _chosen);

    public void OnCreate()
    {
        _roster = new(rosterEntry);
        _attributes = new(attribute);
        _skills = new(skill);
        _prices = new(price);

        // The strongest come first, but nobody changes places under the player's finger.
        _order = [.. PlayerData.Heroes.OrderByDescending(hero => hero.PowerCache).Select(hero => hero.BasePartData!.Sid)];
        // Without heroes this is 0. Refresh then finds nobody chosen and stops after the roster.
        _chosen = _order.FirstOrDefault();
        raise.Clicked.Add(Raise);
        tabs.onChanged = number =>
        {
            for (int page = 0; page < pages.ChildCount; page++)
                pages.Child(page).Owner.Active = page == number;
        };
    }

    /// <param name="data">May name the hero to begin with: <c>uInt0</c> is the id of its row.</param>
    public void OnOpen(ParamDataBusFull? data)
    {
        // Without data the comparison is with null and matches nobody, so the strongest stays
        // chosen. If several heroes share the row, the first in the player's list is taken.
        if (PlayerData.Heroes.FirstOrDefault(hero => hero.BasePartData!.Hid == data?.uInt0) is { } named)
            Choose(named.BasePartData!.Sid);
    }

    protected override void Refresh()
    {
        // A hero who joined after the order was made has index -1, which as a uint is 4294967295
        // and so sorts last. The sort is stable, so several newcomers keep the order of the
        // player's list.
        _roster.Show(PlayerData.Heroes.OrderBy(own => (uint)Array.IndexOf(_order, own.BasePartData!.Sid)), (entry, own) =>
            entry.Show(own.BasePartData!, own.BasePartData!.Sid == _chosen, Choose));
        if (Chosen is not { BasePartData: { } basics } hero)
            return;

        var row = TableRow.Get<HERONEW_CONF>(basics.Hid);
        stage.Show(hero, row);
        // The ids come from the hero's own keys, which lets AttributePart index the attribute
        // directly. Sorting them gives every hero's page the same order of lines.
        _attributes.Show(hero.Attribute.Keys.Order(), (line, id) => line.Show(hero, id));
        _skills.Show(row.SkillOpenList, (line, id) => line.Show(TableRow.Get<SKILL_CONF>(id), basics.Level));
        string tribe = Localized.Of(TableRow.Get<TRIBE_CONF>(row.Tribe).Name);
        origin.Content = $"{tribe} · {Localized.Of(TableRow.Get<HERO_PROFESSION_CONF>(row.Profession).Name)}";
        story.Content = Localized.Of(TableRow.Get<HERO_BIOGRAPHY_CONF>(row.Id).Desc);
        ShowNextLevel(Localized.Of(row.Name), basics.Level);
    }

    private void ShowNextLevel(string name, uint level)
    {
        // Find may answer null where there is no row, and that is how the highest level is known:
        // no row for the next level, no button. The goal below takes its wording from the same
        // flag.
        raise.Owner.Active = TableRow.Find<HERO_TEMPLATE_CONF>(level + 1) != null;
        goal.Content = Localized.Of(raise.Owner.Active ? "Heroes.RaiseTo" : "Heroes.Highest", name, level + 1);
        // The price of a step stands in the row of the level it starts from: going from 10 to 11
        // costs what row 10 asks.
        _prices.Show(TableRow.Get<HERO_TEMPLATE_CONF>(level).LevelConsume, (part, asked) => part.Show(asked));
    }

    private void Choose(ulong serial)
    {
        // Set before Refresh, which reads it both to mark the roster entry and to fill the stage
        // and the pages.
        _chosen = serial;
        Refresh();
    }

    private void Raise()
    {
        // Kept aside because the player may choose another hero, or leave the window, before the
        // server answers. The pose is then left out, as it would celebrate the wrong hero. The
        // level and power on show change only through Refresh, not here.
        ulong serial = _chosen;
        ServerRequests.Ask<HeroUpgradeLevelRsp>(new HeroUpgradeLevelReq { HeroSid = serial }, _ =>
        {
            if (sceneObject != null && serial == _chosen)
                stage.Celebrate();
        });
    }
}
