using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>One combo counter: the hits, and what they add up to. Both numbers run up to their new values.</summary>
public sealed class BattleEffectItem : Component
{
    private const float CountSeconds = 0.2f, SumSeconds = 0.42f;
    private const int CountSteps = 16;
    private const string Digits = "0123456789";

    public Text? battleAttackNumText;

    /// <summary>Shown for harm, and for healing.</summary>
    public SceneObject? attackDamageObj, hpDamageObj;
    public Text? battleAttackDamageText, battleHpDamageText;

    /// <summary>Called when it is hidden: its animation does not go on afterwards, and would never report its end.</summary>
    internal Action<SceneObject>? OnHidden;

    private int targetAttackNum, targetValue;
    private Tween? tweener, tweenerDamage;

    public override void FirstFrame()
    {
        battleAttackNumText?.Prepare(Digits);
        battleAttackDamageText?.Prepare(Digits);
        battleHpDamageText?.Prepare(Digits);
    }

    public override void Disabled() => OnHidden?.Invoke(Owner);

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
        targetAttackNum = attackNum;
        targetValue = warriorDamage;
    }

    /// <summary>The next numbers run up from 0.</summary>
    public void ResetTarget()
    {
        targetAttackNum = 0;
        targetValue = 0;
    }

    // The numbers on the way are written beforehand, so that the frames between two blows allocate nothing.
    private static Tween Count(Text? label, long from, long to, float seconds)
    {
        string[] numbers = [.. Enumerable.Range(0, CountSteps + 1).Select(step => $"{Math.Abs(from + (to - from) * step / CountSteps)}")];
        Show(0);
        return Tween.Value(() => 0f, Show, CountSteps, seconds).Ease(Ease.Linear);

        void Show(float step) => ObjectUtils.SetTextSafe(label, numbers[(int)step]);
    }

    private void StopCounting()
    {
        tweener?.Kill();
        tweenerDamage?.Kill();
    }
}
