using Engine;
using glib;

/// <summary>What the endless fight and the simulated one have in common.</summary>
public static class LevelFightPopulatorHelper
{
    private static readonly List<LevelTargetHpSettle> hpSettles = [];

    /// <summary>The record in which all events get their parameters, emptied.</summary>
    public static ParamDataBusFull GetParamDataBusFull() => BattleRecordPopulatorHelper.GetParamDataBusFull();

    /// <summary>The same list every time, emptied.</summary>
    [ForScripts]
    public static List<LevelTargetHpSettle> GetHpSettles()
    {
        hpSettles.Clear();
        return hpSettles;
    }

    internal static float RollDamageFactor() => RandomSource.Shared.Range(
        ConstConfigManager.Instance.MAIN_INTERFACE_DAMAGE_MIN, ConstConfigManager.Instance.MAIN_INTERFACE_DAMAGE_MAX);
}
