/// <summary>What has been found rises from its place and flies into the satchel, which is seen for that long.</summary>
public sealed class LootPart : Part
{
    /// <summary>Until a chest has opened, or a charm has left its shrine.</summary>
    private const float Delay = 0.42f;
    private const float SlotScale = 0.85f, SlotSpacing = 70, Rise = 92, RiseSeconds = 0.5f, ReadingSeconds = 0.5f, Interval = 0.08f;
    private const float CharmScale = 1.7f, CharmSeconds = 0.25f;
    private const float FlightSeconds = 0.4f, FlightArc = 50, StowedScale = 0.4f;
    private const float SatchelFadeSeconds = 0.2f, SatchelStaySeconds = 0.6f, Gulp = 1.25f;

    /// <summary>Hidden. What flies are copies.</summary>
    public required SceneObject slot, charm;
    public required CanvasGroup satchel;

    /// <summary>
    /// Flyers announced by Stow that have not arrived. The satchel starts to fade only when this is
    /// back at zero.
    /// </summary>
    private int _underWay;

    public void Show(IReadOnlyList<(uint Item, long Count)> prizes, Transform source)
    {
        foreach (var (index, prize) in prizes.Index())
        {
            Transform flyer = slot.CopyAt(source).Transform;
            On<SlotPart>(flyer.Owner).Show(TableRow.Get<ITEM_CONF>(prize.Item), Localized.Amount(prize.Count));
            // Centres the row over the source: three prizes stand at -70, 0 and 70, two at -35 and
            // 35.
            var risen = new Vector3((index - (prizes.Count - 1) / 2f) * SlotSpacing, Rise, 0);
            float start = Delay + index * Interval;
            // Keeps the copy unseen until its delayed growth begins.
            flyer.LocalScale = Vector3.Zero;
            flyer.TweenScale(SlotScale, RiseSeconds / 2).Ease(Ease.OutBack).Delay(start);
            flyer.TweenLocalPosition(flyer.LocalPosition + risen, RiseSeconds).Ease(Ease.OutCubic).Delay(start);
            // Called now with the whole wait, so the satchel appears at once, while the first
            // prize sets off after 1.42 seconds and the second after 1.5.
            Stow(flyer, start + RiseSeconds + ReadingSeconds);
        }
        // One sound for the whole find, however many prizes there are.
        Tween.After(Delay, () => AudioPlayer.Play("UI_reward.ogg")).EndsWith(satchel);
    }

    /// <summary>Takes a charm out of its shrine.</summary>
    public void Take(Image hanging)
    {
        Image flyer = charm.CopyAt(hanging.Transform).Get<Image>()!;
        flyer.Sprite = hanging.Sprite;
        // The copy already hangs in the same place with the same sprite, so the charm seems to
        // come loose.
        hanging.Owner.Active = false;
        flyer.Transform.TweenScale(CharmScale, CharmSeconds).Ease(Ease.OutBack);
        Stow(flyer.Transform, CharmSeconds);
    }

    private void Stow(Transform flyer, float delay)
    {
        // Counted on announcement rather than at take-off, so an early arrival can't send the
        // satchel away while others still wait.
        _underWay++;
        FadeSatchel(1, delay: 0);
        Tween.After(delay, () =>
        {
            // Relative to the size at take-off, after the growth is over: a slot shrinks from 0.85
            // to 0.34, a charm from 1.7 to 0.68.
            flyer.TweenScale(flyer.LocalScale * StowedScale, FlightSeconds).Ease(Ease.InCubic);
            // Fly takes its start from where the flyer is when called, so this has to wait until
            // it has risen.
            flyer.Fly(from: null, satchel.Transform, FlightSeconds, FlightArc).Ease(Ease.InQuad).OnComplete(() => Arrive(flyer));
        }).EndsWith(flyer);
    }

    private void Arrive(Transform flyer)
    {
        EngineObject.Destroy(flyer.Owner);
        // Ends only the gulp of the previous arrival. The fade runs on the canvas group and is
        // left alone.
        Tween.KillAllOn(satchel.Transform);
        satchel.Transform.LocalScale = new Vector3(Gulp, Gulp, 1);
        satchel.Transform.TweenScale(1, SatchelFadeSeconds).Ease(Ease.OutBack);
        _underWay--;
        if (_underWay == 0)
            FadeSatchel(0, SatchelStaySeconds);
    }

    private void FadeSatchel(float alpha, float delay)
    {
        // Also drops a fade-out that is still waiting, so a find within those 0.6 seconds keeps
        // the satchel in view.
        Tween.KillAllOn(satchel);
        satchel.TweenAlpha(alpha, SatchelFadeSeconds).Delay(delay);
    }
}
