using Protocol;

/// <summary>The way into the battle screen.</summary>
public sealed class Battles
{
    public const string WindowId = "Battle/Screen/UIBattle";

    public static bool IsPlaying => UIManagerNew.Instance.IsWinOpened(WindowId);

    // Tribes and heroes are read when this is first used, which must not be in the middle of a blow.
    public void __Init() => _ = HeroConfigManager.Instance;

    /// <summary>Replays a record over whatever is shown, and then tells its result. The player is told when it cannot be read.</summary>
    /// <param name="onward">
    /// Called once when the player goes on, while the screen is dark; never after a logout. The caller's music may begin again then.
    /// </param>
    public static void Play(byte[]? record, Action onward)
    {
        if (Read(record) is { } battle)
            AwaitedWindow.Open(WindowId, new ParamDataBusFull { ExtendedData0 = battle, ExtendedData1 = onward }, onClose: null, PassOver);
        else
            PassOver();

        void PassOver()
        {
            Tip.Show("Battle.Unreadable");
            onward();
        }
    }

    private static BattleReport? Read(byte[]? bytes)
    {
        try
        {
            return BattleDataSystemUtils.ChangeRecordData(bytes) is { } record ? new BattleReport(record) : null;
        }
        catch (WireFormatException)
        {
            return null;
        }
    }
}
