namespace Velquin.Server;

/// <summary>The ids of what lasts on a fighter.</summary>
public enum Buff : uint
{
    Freeze = 1,
    Stun = 2,
    Petrify = 3,
    Burn = 4,
    Debt = 5,
    Might = 6,
    Shield = 7,
    Soul = 8,
}
