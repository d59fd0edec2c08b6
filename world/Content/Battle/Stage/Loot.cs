using Engine.Animation;

namespace Velquin.Content.Battle;

/// <summary>The coins and orbs that a fallen monster drops.</summary>
internal static class Loot
{
    /// <summary>Set the manager's <c>boxMovePoint</c> to where the drops are collected.</summary>
    public static BattleLevelRewardManager Drops(this Component parent, string name)
    {
        var drops = parent.EmptyChild(name).Add<BattleLevelRewardManager>();
        drops.goldTemplate = FlippingCoin(drops.EmptyChild("Coin").Shown(false));
        drops.expTemplate = drops.Picture("Orb", StageKit.Mark("orb")).Shown(false).Owner;
        return drops;
    }

    /// <summary>Shows its face and its edge by turns while it hops, and comes to rest on its face.</summary>
    private static SceneObject FlippingCoin(RectTransform coin)
    {
        const int Turns = 3;
        const float Size = 76, TurnSeconds = 0.16f;
        coin.Picture("Edge", StageKit.Mark("coin-edge")).Sized(Size, Size);
        var face = coin.Picture("Face", StageKit.Mark("coin")).Sized(Size, Size);
        var width = Curve.Through(Enumerable.Range(0, 2 * Turns + 1).Select(half => (half * TurnSeconds / 2, half % 2 == 0 ? 1f : 0)));
        coin.PlayingOnce($"{StageKit.Plans}/coin", () => new Clip().Animate<Transform>(face.Name, "LocalScale.X", width));
        return coin.Owner;
    }
}
