/// <summary>
/// The names under which battles speak on the <see cref="EventCenter"/>. What shows is told in the same call, so that no script has to
/// look for it.
/// </summary>
public static class BattleEvents
{
    /// <summary>Comes with the new time scale, a float; 0 is a pause.</summary>
    public const string ScaleChanged = EventNames.TimeLineContextScaleChanged;

    /// <summary>Comes with the warrior.</summary>
    public const string BuffsChanged = EventNames.BattleWarriorBuffChange;

    /// <summary>An effect that fills the screen has reached the moment at which the scene behind it may change.</summary>
    public const string SceneCovered = EventNames.SpineEventProcess;

    /// <summary>A warrior comes on, for the first time or in a new wave. Comes with the warrior, on whom the entrance's effects hang.</summary>
    public const string Entered = "BattleWarriorEntered";

    /// <summary>One who had fallen, or was a soul, is alive again. That is no entrance. Comes with the warrior.</summary>
    public const string Revived = "BattleWarriorRevived";

    /// <summary>A warrior has lost HP, with or without a blow. What a skip books is no harm. Comes with the warrior.</summary>
    public const string Harmed = "BattleWarriorHarmed";

    /// <summary>Comes with the warrior who has dodged.</summary>
    public const string Dodged = "BattleWarriorDodged";

    /// <summary>Comes with a <see cref="WarriorStateChange"/>.</summary>
    public const string StateChanged = "BattleWarriorStateChanged";

    /// <summary>Comes with a <see cref="ShownSkillName"/>.</summary>
    public const string SkillNameShown = "BattleSkillNameShown";

    /// <summary>Comes with a <see cref="DefenderEffect"/>.</summary>
    public const string DefenderEffectShown = "BattleDefenderEffectShown";
}
