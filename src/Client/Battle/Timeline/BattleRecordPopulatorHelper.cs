using Engine;
using glib;

/// <summary>What the populators use again for every event and every skill. Each request empties what it answers.</summary>
public static class BattleRecordPopulatorHelper
{
    private static ParamDataBusFull? param;
    private static List<TargetHpSettle>? hpSettles;
    private static List<StepDefefendProperty>? stepSettles;
    private static Dictionary<uint, int>? maxIndexDefenderDict;

    static BattleRecordPopulatorHelper() => GameLoop.Resetting += Clear;

    /// <summary>How often the parameter record has been emptied, for those who must know whether it still holds what they wrote.</summary>
    internal static int ParameterUses { get; private set; }

    public static ParamDataBusFull GetParamDataBusFull()
    {
        ParameterUses++;
        param?.Clean();
        return param ??= new ParamDataBusFull();
    }

    public static List<TargetHpSettle> GetHpSettles()
    {
        hpSettles?.Clear();
        return hpSettles ??= [];
    }

    public static List<StepDefefendProperty> GetStepDefendProperty()
    {
        stepSettles?.Clear();
        return stepSettles ??= [];
    }

    public static Dictionary<uint, int> GetMaxIndexDefenderDict()
    {
        maxIndexDefenderDict?.Clear();
        return maxIndexDefenderDict ??= [];
    }

    public static void Clear()
    {
        ParameterUses++;
        param?.Clean();
        param = null;
        hpSettles = null;
        stepSettles = null;
        maxIndexDefenderDict = null;
    }
}
