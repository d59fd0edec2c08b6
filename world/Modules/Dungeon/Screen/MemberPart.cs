/// <summary>A hero of the party, with the health that is carried from fight to fight.</summary>
public sealed class MemberPart : Part
{
    private const float LowHealth = 0.4f, Swell = 1.15f, SwellSeconds = 0.3f;

    public required Image head, tribe;
    public required UIFillSlicedImage bar;
    public required SceneObject fallen;

    public void Show(HeroItemBase hero, float health)
    {
        var row = TableRow.Get<HERONEW_CONF>(hero.Hid);
        head.Show(row.Card);
        tribe.Show(TableRow.Get<TRIBE_CONF>(row.Tribe).Icon);
        // Exactly 0.4 still counts as healthy.
        bar.Show(health < LowHealth ? "ArtRes/Common/bar-foe" : "ArtRes/Common/bar-own");
        bar.sliceFillAmount = health;
        // An exact comparison works because the share comes from a whole number: one
        // ten-thousandth is still standing, only a stored 0 has fallen.
        fallen.Active = health == 0;
    }

    public void ShowHealed(HeroItemBase hero, float health)
    {
        Show(hero, health);
        Transform portrait = head.Transform.Parent!;
        // Jumps to the larger size and eases back, so the swell coincides with the new health
        // drawn just before.
        portrait.LocalScale = new Vector3(Swell, Swell, 1);
        portrait.TweenScale(1, SwellSeconds).Ease(Ease.OutBack);
    }
}
