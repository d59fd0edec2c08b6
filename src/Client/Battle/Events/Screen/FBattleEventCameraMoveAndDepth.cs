using Engine.Tweening;
using glib;

/// <summary>Zooms the camera, which stays so until another of these zooms it back.</summary>
public sealed class FBattleEventCameraMoveAndDepth : FBattleEvent
{
    private TimelineActionDef? actionDef;

    public static EventSetup Setup(TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventCameraMoveAndDepth>(out ParamDataBusFull slots);
        slots.ExtendedData0 = definition;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (actionDef is not { CameraMoveAndDepthIsMoveZ: true } zoom || Global.uiCamera is not { } camera)
            return;

        // A zoom that was begun at a lower speed would outlast this one, and have the last word.
        Tween.KillAllOn(camera);
        camera.TweenOrthographicSize(zoom.CameraMoveAndDepthMoveZVelocity, Seconds).Ease(zoom.CameraMoveAndDepthMoveZEase);
    }

    protected override void ReadParam(ParamDataBusFull slots) => actionDef = slots.ExtendedData0 as TimelineActionDef;
}
