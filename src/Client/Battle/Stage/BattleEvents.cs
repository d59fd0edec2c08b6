/// <summary>The names under which battles speak on the <see cref="EventCenter"/>.</summary>
public static class BattleEvents
{
    /// <summary>Comes with the new time scale, a float; 0 is a pause.</summary>
    public const string ScaleChanged = "TimeLineContextScaleChanged";

    /// <summary>Comes with the warrior.</summary>
    public const string BuffsChanged = "BattleWarriorBuffChange";

    /// <summary>An effect that fills the screen has reached the moment at which the scene behind it may change.</summary>
    public const string SceneCovered = "SpineEventProcess";
}
