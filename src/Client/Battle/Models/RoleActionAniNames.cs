/// <summary>The animations that every model is expected to have.</summary>
public static class RoleActionAniNames
{
    /// <summary>
    /// GetWeight lower-cases its input, so the names it matches must stay lower case. IDLE gets
    /// weight 0 there and plays when no animation is waiting.
    /// </summary>
    public const string IDLE = "idle";
    public const string IDLE2 = "idle2";
    public const string ATTACK = "attack";
    public const string WALK = "walk";
    public const string DIE = "die";
    public const string APPEAR = "appear";
    public const string HIT = "hit";
    public const string STUN = "stun";
    public const string HURT = "hurt";
    public const string SKILL_1 = "skill_1";
    public const string SKILL_2 = "skill_2";
    public const string HELPDEFEND = "helpdefend";
}
