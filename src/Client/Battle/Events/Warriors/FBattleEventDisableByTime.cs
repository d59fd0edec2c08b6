using glib;
using Pbdef;

/// <summary>A warrior fades out, and in again at the end. The fades take no notice of the battle's speed.</summary>
public sealed class FBattleEventDisableByTime : FBattleWarriorEvent
{
    private float fadeInTime;
    private float fadeOutTime;

    public static EventSetup Setup(NormalBattleStepWarriorPos warrior, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventDisableByTime>(out ParamDataBusFull slots, warrior);
        slots.Float0 = definition.DisableFadeInTime;
        slots.Float1 = definition.DisableFadeOutTime;
        return setup;
    }

    public override void HandleTrigger(float seconds) => Warrior?.StartFade(0, fadeOutTime, true);

    public override void HandleFinish() => Warrior?.StartFade(1, fadeInTime, true);

    protected override void ReadParam(ParamDataBusFull slots)
    {
        base.ReadParam(slots);
        fadeInTime = slots.Float0;
        fadeOutTime = slots.Float1;
    }
}
