/*
 * Listens to three battle events while enabled: one moves the gauge, one makes the flame jump, one
 * plays the card. Gauge and flame follow the player's side only, while the card plays whichever
 * side is announced. Begin resets the part for each showing of the replay, and the card then runs
 * as a routine that steps with the replay's time.
 */
using System.Collections;
using Engine.Tweening;

/// <summary>The gauge of the player's Joint Art, and the card that announces that of either side.</summary>
public sealed class JointArtPart : LivePart
{
    private const uint Full = 100;

    /// <summary>The card's times, in seconds at normal speed; the timeline leaves it two.</summary>
    private const float Unroll = 0.2f, NameLands = 0.35f, Leaves = 1.65f, Gone = 1.85f;
    private const float WingTravel = 360, FillSeconds = 0.25f;

    public required SceneObject gauge;
    public required Image ring;
    public required Text share;
    public required Transform flame;
    public required CanvasGroup card;
    public required Transform ribbon, title;
    public required RectTransform leftWing, rightWing;

    /// <summary>
    /// The gauge's value from 0 to Full, as last told; the ring may still be on its way there.
    /// </summary>
    private uint _value;

    protected override string[] Keys => [];

    /// <summary>
    /// Each listener added here needs its match in OnDisabled, or events would go on reaching a
    /// part that is off.
    /// </summary>
    public override void OnEnabled()
    {
        base.OnEnabled();
        EventCenter.AddListener(EventNames.BattleCombineDataChange, OnGaugesChanged);
        EventCenter.AddListener(EventNames.BattleCombinePlayShowBomb, OnReleased);
        EventCenter.AddListener(EventNames.BattleCombineShowName, OnAnnounced);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        EventCenter.RemoveListener(EventNames.BattleCombineDataChange, OnGaugesChanged);
        EventCenter.RemoveListener(EventNames.BattleCombinePlayShowBomb, OnReleased);
        EventCenter.RemoveListener(EventNames.BattleCombineShowName, OnAnnounced);
    }

    public void Begin(NormalBattleGamer own)
    {
        // Without a formation the comparison with null is false, which hides the gauge as an empty
        // list does.
        gauge.Active = own.GamerFormation?.CombineAttackEntities.Count > 0;
        card.Owner.Active = false;
        _value = 0;
        ring.FillAmount = 0;
        Refresh();
    }

    protected override void Refresh() => share.Content = Localized.Of("Battle.JointArt.Gauge", _value);

    private void OnGaugesChanged(object? gauges)
    {
        var own = ((IEnumerable<NormalBattleCombinedAttackRuntimeData>)gauges!)
            .FirstOrDefault(side => side.GamerIndex == Formation.OwnSide);
        // An unchanged value returns early, so the running fill is not started again.
        if (own == null || own.ActionValue == _value)
            return;

        _value = Math.Min(own.ActionValue, Full);
        // Stops the fill still running, so that two do not pull at the ring. The new one starts
        // from what is shown: a ring at 0.3 on its way to 0.4 goes straight on to 0.7 when 70
        // arrives. It carries the ring as its id to be found here next time.
        Tween.KillAllOn(ring);
        float shown = ring.FillAmount;
        Tween.Value(() => shown, amount => ring?.FillAmount = amount, (float)_value / Full, FillSeconds).Id(ring);
        Refresh();
    }

    private void OnReleased(object? attacker)
    {
        // The pattern also turns away null and any other type.
        if (attacker is NormalBattleStepWarriorPos { GamerIndex: Formation.OwnSide })
            flame.TweenPunchScale(new Vector3(0.6f), 0.4f, vibrations: 3);
    }

    private void OnAnnounced(object? _)
    {
        card.Owner.Active = true;
        ILBAUtils.ILBA_StartRoutineOnTarget(this, Announce());
    }

    /// <summary>Follows the replay's clock, so that it waits in a pause and keeps up at any speed.</summary>
    private IEnumerator Announce()
    {
        for (float time = 0; time < Gone; time += Replay.Step)
        {
            // The wings start 360 out and are in place at 0.3 s. Halfway, at 0.2 s, EaseOut gives
            // 0.875, which leaves 45.
            float outside = WingTravel * (1 - EaseOut(time, 0.1f, 0.3f));
            ribbon.LocalScale = new Vector3(EaseOut(time, 0, Unroll), 1, 1);
            leftWing.AnchoredPosition = new Vector2(-outside, 0);
            rightWing.AnchoredPosition = new Vector2(outside, 0);
            // Hidden until the ribbon has unrolled at 0.2 s, then it appears at 1.4 times its size
            // and settles to 1 by 0.35 s.
            title.LocalScale = new Vector3(time < Unroll ? 0 : 1.4f - 0.4f * EaseOut(time, Unroll, NameLands));
            // EaseOut is clamped, so the card stays opaque until 1.65 s.
            card.Alpha = 1 - EaseOut(time, Leaves, Gone);
            yield return null;
        }
        card.Owner.Active = false;
    }

    /// <summary>From 0 to 1 between two times, slowing down.</summary>
    private static float EaseOut(float time, float from, float to) => 1 - MathF.Pow(1 - Math.Clamp((time - from) / (to - from), 0, 1), 3);
}
