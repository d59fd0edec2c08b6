/// <summary>One skill of a hero, dim until the hero's level opens it.</summary>
public sealed class SkillPart : Part
{
    private const float Dim = 0.6f, Gap = 12;

    public required SlotPart icon;
    public required Text name, kind, level, effect;

    public void Show(SKILL_CONF skill, uint heroLevel)
    {
        // The opening level itself counts: a skill with OpenLevel 20 is open at 20 and closed at
        // 19.
        bool isOpen = heroLevel >= skill.OpenLevel;
        icon.Show(isOpen ? skill.Quality : 0, isOpen ? skill.Icon : "ArtRes/Icons/lock");
        name.Content = Localized.Of(skill.Name);
        // The second number is Param1 of the first entry, or 0 if the list is empty.
        effect.Content = Localized.Of(skill.Desc, skill.Power, skill.CommonParamUint5.FirstOrDefault()?.Param1 ?? 0);
        kind.Content = Localized.Of(skill.IsActive != 0 ? "Heroes.Active" : "Heroes.Passive");
        // Measures the name, so it must follow the line that sets it.
        kind.RectTransform.AnchoredPosition = kind.RectTransform.AnchoredPosition with { X = name.PreferredWidth + Gap };
        level.Content = isOpen ? Localized.Level(skill.SkillLevel) : Localized.Of("Heroes.OpensAt", skill.OpenLevel);
        // Set in both cases, so that a part which was dim brightens again. The level stays out of
        // it and keeps its strength, since it tells when the skill opens.
        foreach (Text text in (Text[])[name, kind, effect])
            text.Color = text.Color.WithAlpha(isOpen ? 1 : Dim);
    }
}
