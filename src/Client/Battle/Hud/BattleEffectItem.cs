using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>One combo counter: the hits, and what they add up to. Both figures run up to their new values.</summary>
public sealed class BattleEffectItem : Component
{
    private const float CountSeconds = 0.2f, SumSeconds = 0.42f;

    public Text? battleAttackNumText;

    /// <summary>Shown for harm, and for healing.</summary>
    public SceneObject? attackDamageObj, hpDamageObj;
    public Text? battleAttackDamageText, battleHpDamageText;

    private int targetAttackNum, targetValue;
    private Tween? tweener, tweenerDamage;

    public override void Destroying() => StopCounting();

    /// <param name="warriorDamage">Negative for harm.</param>
    public void UpdateNum(int attackNum, int warriorDamage)
    {
        bool heals = warriorDamage > 0;
        ObjectUtils.SetSceneObjectActiveStateSafe(!heals, attackDamageObj);
        ObjectUtils.SetSceneObjectActiveStateSafe(heals, hpDamageObj);

        StopCounting();
        tweener = Count(battleAttackNumText, targetAttackNum, attackNum, CountSeconds);
        tweenerDamage = Count(heals ? battleHpDamageText : battleAttackDamageText, targetValue, warriorDamage, SumSeconds);
        ObjectUtils.SetTextSafe(battleAttackNumText, $"{attackNum}");
        targetAttackNum = attackNum;
        targetValue = warriorDamage;
    }

    /// <summary>The next figures run up from 0.</summary>
    public void ResetTarget() => targetAttackNum = targetValue = 0;

    // In whole numbers: a float would end beside a large sum.
    private static Tween Count(Text? label, long from, long to, float seconds)
    {
        Show(from);
        return Tween.Value(() => from, Show, to, seconds).Ease(Ease.Linear);

        void Show(long value) => ObjectUtils.SetTextSafe(label, $"{Math.Abs(value)}");
    }

    private void StopCounting()
    {
        tweener?.Kill();
        tweenerDamage?.Kill();
    }
}
