using System.Globalization;
using Engine.Scene;
using Pbdef;

/// <summary>Lets the changes of HP and shields float up from warriors.</summary>
public sealed class BattleRecordPlayerDamageTextManager : Component
{
    [ForScripts]
    public SceneObject? _textTemplate;

    /// <summary>Shows nothing for 0, and a gain in green unless it is the shield's.</summary>
    /// <param name="isContinue">Whether it is one hit of a series.</param>
    public void PreformWarriorHpChange(
        BattleRecordPlayerWarrior? warrior, int hpDamage, DamageTextType damageTextType, bool isContinue,
        NormalBattleStepAttackMode attackMode)
    {
        bool heals = hpDamage > 0 && damageTextType != DamageTextType.Blue;
        if (hpDamage != 0)
            PreformWarriorHpDamage(warrior, hpDamage, heals ? DamageTextType.Green : damageTextType, isContinue, attackMode);
    }

    /// <summary>Shows the number in the colour asked for, whatever it is.</summary>
    public void PreformWarriorHpDamage(
        BattleRecordPlayerWarrior? warrior, int hpDamage, DamageTextType damageTextType, bool isContinue,
        NormalBattleStepAttackMode attackMode)
    {
        if (warrior == null || BattlePool.GetDamageText() is not { } number)
            return;

        string animation = isContinue ? BattleRecordPlayerDamageText.HitOfSeries : BattleRecordPlayerDamageText.SingleHit;
        string label = hpDamage.ToString("+0;-0;0", CultureInfo.InvariantCulture);
        number.Get<BattleRecordPlayerDamageText>()?.SetText(animation, null, warrior.CurrentTimeScale, damageTextType, label, attackMode);
        if (warrior.ShowHpContent != null)
            ObjectUtils.ResetParentAndTransformToRaw(number, warrior.ShowHpContent.Owner);
        BattlePool.AddDamageText(number);
    }

    public void DisposeDamageText() => BattlePool.DisposeDamageList();

    /// <summary>The <see cref="BattlePool"/> leaves this and the next two nothing to do.</summary>
    [ForScripts]
    public void Init()
    {
    }

    [ForScripts]
    public void InitDamageTexts()
    {
    }

    [ForScripts]
    public void DestroyPool()
    {
    }
}
