/// <summary>The head and level of one of a level's monsters.</summary>
public sealed class MonsterPart : Part
{
    public required Image head;
    public required Text level;

    public void Show(NpcStarLevel monster)
    {
        head.Show(TableRow.Get<HERONEW_CONF>(TableRow.Get<NPCNEW_CONF>(monster.Id).HeroId).Card);
        level.Content = Localized.Of("Road.Level", monster.Level);
    }
}
