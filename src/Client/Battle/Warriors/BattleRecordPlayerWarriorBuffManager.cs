/*
 * Keeps at most four icons, keyed by buff id and borrowed from BattlePool. ControlBuff finds or
 * adds the icon for a count above 0 and hands it back for 0. Destroying returns those that are
 * left.
 */
using Engine.Scene;

/// <summary>The icons of a warrior's buffs, in the order of their arrival. A layout on its object arranges them.</summary>
public sealed class BattleRecordPlayerWarriorBuffManager : Component
{
    private const int MostIcons = 4;

    private readonly Dictionary<uint, BattleRecordBuffTemplete> iconDic = [];

    public int currentShowBuffCount => iconDic.Count;

    public override void Destroying() => ClearBuffEffectByPool();

    /// <summary>Shows a buff with its layers, or for 0 takes it away.</summary>
    public void ControlBuff(uint buffId, uint buffCount)
    {
        if (buffCount == 0)
        {
            if (iconDic.Remove(buffId, out BattleRecordBuffTemplete? gone))
                BattlePool.RecycleBuff(gone.Owner);
        }
        else if ((iconDic.GetValueOrDefault(buffId) ?? AddIcon(buffId)) is { } icon)
        {
            ObjectUtils.SetTextSafe(icon.buffCountText, $"{buffCount}");
            // One layer shows no figure; from a count of 2 the text appears.
            ObjectUtils.SetSceneObjectActiveStateSafe(buffCount > 1, icon.buffCountText);
        }
    }

    public void ClearBuffEffectByPool()
    {
        foreach (BattleRecordBuffTemplete icon in iconDic.Values)
            BattlePool.RecycleBuff(icon.Owner);
        iconDic.Clear();
    }

    private BattleRecordBuffTemplete? AddIcon(uint buffId)
    {
        // A fifth buff gets no icon and is not remembered, so it shows only if ControlBuff names
        // it again once a place is free. The pool is asked last, so that a refused buff takes
        // nothing from it.
        if (iconDic.Count >= MostIcons
            || BuffConfigManager.Instance.GetBuffConfById(buffId) is not { Icon.Length: > 0 } buff
            || BattlePool.GetBuff()?.Get<BattleRecordBuffTemplete>() is not { } icon)
        {
            return null;
        }

        ObjectUtils.SetBuffIcon(icon.buffIcon, buff.Icon);
        ObjectUtils.ResetParentAndTransformToRaw(icon.Owner, Owner);
        icon.Owner.Active = true;
        iconDic.Add(buffId, icon);
        return icon;
    }
}
