using Engine.Scene;
using Engine.UI;

/// <summary>Lets scripts show or hide all click effects at once, through one event.</summary>
public sealed class UIClickEffect : Component
{
    public CanvasGroup? canvasGroup;

    public override void Enabled() => EventCenter.AddListener(EventNames.ControlClickEffect, OnControlClickEffect);

    public override void Disabled()
    {
        EventCenter.RemoveListener(EventNames.ControlClickEffect, OnControlClickEffect);
        OnControlClickEffect(true);
    }

    public void OnControlClickEffect(object? args)
    {
        if (args is bool shown && canvasGroup != null)
            canvasGroup.Alpha = shown ? 1 : 0;
    }
}
