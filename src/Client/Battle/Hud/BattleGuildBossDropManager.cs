/*
 * Turns the total harm into a count of thresholds reached, and from that count derives the text,
 * the fills and the boxes. UpdateBloodAndPrizes follows the fight, and SettlementProcessing
 * replays the progress at the end. CalculationHp has to run before NextThreshold or ShareOf is
 * used, since both depend on its count. All movement of the bar shares one tween, which is killed
 * before another begins.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;
using glib;
using Pbdef;

/// <summary>
/// The harm done to a guild's boss, on its way from one threshold of the table to the next. Each one reached earns a prize box.
/// </summary>
public sealed class BattleGuildBossDropManager : Component
{
    private const float CatchUpSeconds = 0.5f, SettleSeconds = 0.1f, BoxSeconds = 0.4f;

    public Image? guildSliceBg;

    /// <summary>The fill that jumps ahead, and the one that catches up with it.</summary>
    public UIFillSlicedImage? guildProcessRed, guildProcessGreen;
    public Text? guildProcessText, guildPrizeCount;
    public SceneObject? guildPrizeTemplete;

    /// <summary>The slots that boxes fly into, and where they start.</summary>
    public SceneObject[]? guildPrizePosObj;
    public Transform? parentTrans;
    public SceneObject? content;

    /// <summary>
    /// The slots still free; each box takes one out until Init puts them all back.
    /// </summary>
    private readonly List<SceneObject> guildPrizeLists = [];
    private readonly List<SceneObject> rewardBoxList = [];
    private GUILD_BOSS_TEMPLATE_CONF[] _dic_bossDamage = [];
    private ulong currentDamage;
    /// <summary>
    /// The threshold at the last update, by which UpdatePrizes notices that a new stretch has
    /// begun.
    /// </summary>
    private ulong damageRange;

    /// <summary>How many thresholds have been reached.</summary>
    private int currentDropNum;
    private Tween? _filling;

    /// <summary>The last threshold stays the target when all are reached.</summary>
    private ulong NextThreshold => ThresholdOf(Math.Min(currentDropNum, _dic_bossDamage.Length - 1));

    public override void Created() => Init();

    public override void Destroying() => _filling?.Kill();

    /// <summary>Begins a fight: no harm, no prizes.</summary>
    public void Init()
    {
        _dic_bossDamage = [.. G.ConfDataSystem.GetConfList(nameof(GUILD_BOSS_TEMPLATE_CONF))?.Cast<GUILD_BOSS_TEMPLATE_CONF>() ?? []];
        currentDamage = 0;
        damageRange = 0;
        currentDropNum = 0;
        rewardBoxList.ForEach(box => Destroy(box));
        rewardBoxList.Clear();
        guildPrizeLists.Clear();
        guildPrizeLists.AddRange(guildPrizePosObj ?? []);

        ObjectUtils.SetSceneObjectActiveStateSafe(false, guildPrizeTemplete);
        ObjectUtils.SetTextSafe(guildPrizeCount, "0");
        // Rows with a threshold of 0 are passed over, so that the bar does not open with 0 as its
        // goal.
        ShowProgress(0, _dic_bossDamage.FirstOrDefault(row => row.Damage > 0)?.Damage ?? 0);
        ShowFills(0, 0);
    }

    public void InitContent()
    {
        ObjectUtils.SetSceneObjectActiveStateSafe(true, content);
        ObjectUtils.SetSceneObjectActiveStateSafe(true, parentTrans);
    }

    /// <param name="recordDamage">True adds a hit, with movement and boxes; false sets the total without either.</param>
    public void UpdateBloodAndPrizes(uint hpDamage, bool recordDamage)
    {
        // A hit is added to the total, while a set value replaces it.
        currentDamage = recordDamage ? currentDamage + hpDamage : hpDamage;
        CalculationHp(currentDamage);
        ShowProgress(currentDamage, NextThreshold);
        UpdatePrizes(recordDamage);
        if (recordDamage)
            UpdateRewardBox();
    }

    /// <summary>Fills the bar once for each threshold passed, calls back, and ends on the total.</summary>
    public void SettlementProcessing(uint hpDamage, Action? endAction)
    {
        CalculationHp(hpDamage);
        _filling?.Kill();
        _filling = Tween.After(0.01f, () => Settle(1));

        void Settle(int step)
        {
            // With three thresholds reached, steps 1 and 2 each fill the bar, and step 3 ends on
            // the total. Rows are found by Id here, not by their index.
            if (step < currentDropNum)
            {
                ulong threshold = Array.Find(_dic_bossDamage, row => row.Id == step)?.Damage ?? 0;
                ShowProgress(threshold, threshold);
                CatchUp(1, SettleSeconds).OnComplete(() =>
                {
                    // Emptied first, because the next run starts from the present fill.
                    guildProcessGreen?.sliceFillAmount = 0;
                    Settle(step + 1);
                });
                return;
            }

            // The caller is told before the last run of the bar, not after it.
            endAction?.Invoke();
            ShowProgress(hpDamage, NextThreshold);
            CatchUp(ShareOf(hpDamage), SettleSeconds);
        }
    }

    private ulong ThresholdOf(int step) => _dic_bossDamage.ElementAtOrDefault(step)?.Damage ?? 0;

    /// <summary>
    /// The share counts from 0, not from the threshold before: 150 of 300 is 0.5. With an empty
    /// table the threshold is 0, so the first case applies and nothing is divided by 0.
    /// </summary>
    private float ShareOf(ulong damage) => damage >= NextThreshold ? 1 : (float)damage / NextThreshold;

    private void CalculationHp(ulong damage)
    {
        // Needs rows in rising order of Damage. With 0, 100 and 300, harm of 150 finds index 1, so
        // two are reached and index 2 is next. If none is reached, -1 + 1 gives 0.
        currentDropNum = Array.FindLastIndex(_dic_bossDamage, row => row.Damage <= damage) + 1;
        ObjectUtils.SetTextSafe(guildPrizeCount, $"{currentDropNum}");
    }

    private void ShowProgress(ulong damage, ulong threshold) =>
        ObjectUtils.SetTextSafe(guildProcessText, $"<color=#F5D294>{damage}</color>/{threshold}");

    private void ShowFills(float leading, float trailing)
    {
        _filling?.Kill();
        guildProcessRed?.sliceFillAmount = leading;
        guildProcessGreen?.sliceFillAmount = trailing;
    }

    private void UpdatePrizes(bool moves)
    {
        float share = ShareOf(currentDamage);
        // Once all are reached the last threshold stays, and the fill goes on from where it is.
        bool startsAnew = currentDropNum < _dic_bossDamage.Length && NextThreshold != damageRange;
        damageRange = NextThreshold;
        if (!moves)
        {
            ShowFills(0, share);
            return;
        }

        // The leading fill jumps at once, and the trailing one runs after it, from 0 on a new
        // stretch. ShowFills also kills the old tween, which would otherwise keep writing to the
        // fill.
        ShowFills(share, startsAnew ? 0 : guildProcessGreen?.sliceFillAmount ?? 0);
        CatchUp(share, CatchUpSeconds);
    }

    private Tween CatchUp(float share, float secondsWhenFull)
    {
        UIFillSlicedImage? fill = guildProcessGreen;
        // The time goes by the share, not by the distance left: 0.5 of a bar at 0.5 seconds takes
        // 0.25. The old tween is not killed here, so callers must have ended it.
        _filling = Tween.Value(() => fill?.sliceFillAmount ?? 0, amount => fill?.sliceFillAmount = amount, share, share * secondsWhenFull)
            .Ease(Ease.Linear);
        return _filling;
    }

    private void UpdateRewardBox()
    {
        // One hit can pass several thresholds, hence the loop. It also makes up for boxes left out
        // while the total was only set. When the slots run out, no more boxes come.
        while (rewardBoxList.Count < currentDropNum && guildPrizeLists.Count > 0 && guildPrizeTemplete != null)
        {
            int pick = RandomSource.Shared.Range(0, guildPrizeLists.Count);
            SceneObject box = ObjectUtils.InstantiateObjectAndSetToRaw(guildPrizeTemplete, guildPrizeLists[pick].Transform);
            guildPrizeLists.RemoveAt(pick);
            rewardBoxList.Add(box);
            // The box is a child of its slot but starts at parentTrans; running its local position
            // to zero brings it into the slot.
            if (parentTrans != null)
                box.Transform.Position = parentTrans.Position;
            box.Transform.TweenLocalPosition(Vector3.Zero, BoxSeconds).Ease(Ease.OutQuart);
        }
    }
}
