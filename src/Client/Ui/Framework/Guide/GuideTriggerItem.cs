using System.Collections;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Marks an element as a target of the guide, and announces itself to the guide's scripts when its time has come.</summary>
public sealed class GuideTriggerItem : Component
{
    /// <summary>What the player is to do here.</summary>
    [ForScripts]
    public int OperationType = 1;
    public GuideTriggerType currentTriggerType;
    public uint TriggeredGuideId, TriggeredGuideStep;

    [Authored]
    internal float onEnableDelayTime = 0.5f;

    private Button? currentBtn;
    private Action? currentCall;

    /// <summary>When the guide is told.</summary>
    public enum GuideTriggerType
    {
        OnEnable,
        TriggerByThemSelf,
        OnEnableDelayTime,
        TriggerByThemSelfAndDelayTime,
        OnEnableDontAutoNext,
    }

    public float OnEnableDelayTime => onEnableDelayTime;

    public override void Enabled() => Check();

    public override void Disabled()
    {
        if (SystemGuideManager.isActiveGuide)
            EventCenter.Invoke(EventNames.SystemGuideUnactive, this);
    }

    public override void Destroying() => RemoveListener();

    public void TriggerGuideId(uint guideId, uint guideStep) => (TriggeredGuideId, TriggeredGuideStep) = (guideId, guideStep);

    /// <summary>Fires an item that fires when it is enabled.</summary>
    public void Check() => Fire(atOnce: GuideTriggerType.OnEnable, delayed: GuideTriggerType.OnEnableDelayTime);

    /// <summary>Fires an item that waits to be asked.</summary>
    public void StartCheckByThemSelf() =>
        Fire(atOnce: GuideTriggerType.TriggerByThemSelf, delayed: GuideTriggerType.TriggerByThemSelfAndDelayTime);

    /// <summary>Fires an item of any type, even while the guide is off.</summary>
    public void TriggerImmeaditely() => EventCenter.Invoke(EventNames.SystemGuideActive, this);

    /// <summary>Calls back at the button's next click only, in place of any earlier hook.</summary>
    public void AddListener(Button? btn, Action? btnCall)
    {
        if (btn == null)
            return;

        RemoveListener();
        currentBtn = btn;
        currentCall = btnCall;
        btn.Clicked.Add(OnClick);
    }

    public void RemoveListener()
    {
        currentBtn?.Clicked.Remove(OnClick);
        currentCall = null;
    }

    private void OnClick()
    {
        Action? call = currentCall;
        RemoveListener();
        call?.Invoke();
    }

    private void Fire(GuideTriggerType atOnce, GuideTriggerType delayed)
    {
        if (!SystemGuideManager.isActiveGuide)
            return;

        if (currentTriggerType == atOnce)
            TriggerImmeaditely();
        else if (currentTriggerType == delayed)
            RoutineProxy.Start(FireLater());
    }

    // Runs on the scene's host, because an item that is only disabled meanwhile still fires.
    private IEnumerator FireLater()
    {
        yield return Yielders.GetWaitForSeconds(onEnableDelayTime);
        if (this != null)
            TriggerImmeaditely();
    }
}
