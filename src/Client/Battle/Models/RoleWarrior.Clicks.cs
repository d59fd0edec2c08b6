using Engine.Scene;
using Engine.UI;

// A model takes the pointer within the rectangle "bound" under its graphic.
public partial class RoleWarrior
{
    private Action? clickEvent;
    private PointerEventKind clickType;
    private int clickBoundLayer;
    private string? clickBoundTag;
    private bool _transparentClickEnable;

    /// <summary>Null until a model has a click event.</summary>
    public RoleEventAssistor? EventAssistor { get; private set; }

    /// <summary>Lets only those clicks count that meet a part of the figure.</summary>
    public bool TransparentClickEnable { set => _transparentClickEnable = value; }

    /// <summary>Holds for this model and all that follow it.</summary>
    public void AddClickEvent(PointerEventKind eventTriggerType, Action? clickCallBack) =>
        AddClickEvent(eventTriggerType, clickCallBack, clickBoundLayer, clickBoundTag);

    /// <param name="boundLayer">A sorting order of the bound's own; 0 for none.</param>
    public void AddClickEvent(PointerEventKind eventTriggerType, Action? clickCallBack, int boundLayer, string? boundTag)
    {
        if (clickCallBack == null)
            return;
        clickEvent = clickCallBack;
        clickType = eventTriggerType;
        clickBoundLayer = boundLayer;
        clickBoundTag = boundTag;
        ProcessClickEvent();
    }

    private void ProcessClickEvent()
    {
        if (clickEvent == null || SkeletonGraphic is not { } graphic || graphic.Transform.FindChild("bound")?.Owner is not { } bound)
            return;

        bound.Active = true;
        EventAssistor = bound.GetOrAdd<RoleEventAssistor>();
        if (clickBoundLayer != 0)
            Utils.SetGameLayer(bound, clickBoundLayer, isGraphic: true);
        if (!string.IsNullOrEmpty(clickBoundTag))
            bound.Tag = clickBoundTag;
        UIUtils.AddEventTrigger(graphic.Owner, clickType, OnClick);
    }

    private void OnClick(PointerEvent pointer)
    {
        var filter = _transparentClickEnable ? SkeletonGraphic?.GetOrAdd<SkeletonGraphicClickHelper>() : null;
        if (filter == null || filter.IsRaycastLocationValid(pointer.Position, pointer.PressCamera))
            clickEvent?.Invoke();
    }
}
