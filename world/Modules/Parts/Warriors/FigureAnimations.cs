/// <summary>The animations that our figures have beyond the client's <see cref="RoleActionAniNames"/>.</summary>
public static class FigureAnimations
{
    // The client lets only names that it knows play over the idle.
    public const string Invoke = "attack2", Dodge = "jump_2", Vanish = "blink_out", Reappear = "blink_in";

    /// <summary>These two lie on a track of their own, over whatever else the figure does.</summary>
    public const string Legless = "legless", Unfold = "unfold";
}
