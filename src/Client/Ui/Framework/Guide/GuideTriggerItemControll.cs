using Engine.Scene;

/// <summary>Announces several targets of the guide at once.</summary>
public sealed class GuideTriggerItemControll : Component
{
    public GuideTriggerItem?[]? triggerItems;

    public void Trigger()
    {
        foreach (GuideTriggerItem? item in triggerItems ?? [])
        {
            if (item != null)
                item.TriggerImmeaditely();
        }
    }
}
