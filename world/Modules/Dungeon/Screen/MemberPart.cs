/// <summary>A hero of the party, with the health that is carried from fight to fight.</summary>
public sealed class MemberPart : Part
{
    private const float LowHealth = 0.4f;

    public required Image head;
    public required UIFillSlicedImage bar;
    public required SceneObject fallen;

    public void Show(HeroItemBase hero, float health)
    {
        head.Show(Rows.Get<HERONEW_CONF>(hero.Hid).Card);
        bar.Show(health < LowHealth ? "ArtRes/Common/bar-foe" : "ArtRes/Common/bar-own");
        bar.sliceFillAmount = health;
        fallen.Active = health == 0;
    }
}
