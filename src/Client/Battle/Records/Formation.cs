/// <summary>The six places of a side: 1 to 3 stand in front, and 4 to 6 behind them in the same order.</summary>
public static class Formation
{
    public const int Places = 6;

    /// <summary>The local player's side, on the left, and the other one.</summary>
    public const uint OwnSide = 1, FoeSide = 2;

    /// <summary>The type of a hero's row that makes him a boss: too large for an ordinary place, and moved by no blow.</summary>
    public const uint BossType = 1;

    private const int Pairs = 3;

    public static bool IsPlace(uint pos) => pos is >= 1 and <= Places;

    public static bool IsBehind(uint pos) => pos > Pairs;

    /// <summary>0 to 2 for a front place and the one behind it; -1 for what is no place.</summary>
    public static int PairOf(uint pos) => IsPlace(pos) ? (int)(pos - 1) % Pairs : -1;
}
