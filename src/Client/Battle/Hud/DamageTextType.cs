/// <summary>The colour of a floating number, which tells its cause.</summary>
public enum DamageTextType
{
    /// <summary>A critical hit.</summary>
    Red,

    /// <summary>A plain hit.</summary>
    White,

    /// <summary>A hit on a tribe that the attacker's restrains.</summary>
    Orange,

    /// <summary>A change of the shield.</summary>
    Blue,

    /// <summary>Harm from a side effect.</summary>
    Purple,

    /// <summary>Healing.</summary>
    Green,
}
