using System.Numerics;
using Engine.Scene;

/// <summary>An effect that goes with certain animations of a hero.</summary>
public sealed class RoleWarriorSpine : Component
{
    public bool createdBackHero;
    public WarriorSpineProperty[]? warriorSpineProperties;

    /// <summary>Plays what belongs to that animation once, and hides it again.</summary>
    /// <param name="spineIndex">The hero's side; all but 1 mirror.</param>
    public void PlaySpineProperty(string? additionName, float timeScale, uint spineIndex)
    {
        if (string.IsNullOrEmpty(additionName))
            return;
        WarriorSpineProperty found = Array.Find(
            warriorSpineProperties ?? [], property => property.spineAnimation != null && property.spineAdditionName == additionName);
        if (found.spineAnimation is not { } graphic)
            return;

        graphic.Transform.LocalScale = new Vector3(spineIndex == Formation.OwnSide ? 1 : -1, 1, 1);
        graphic.Owner.Active = true;
        graphic.TimeScale = timeScale;
        graphic.Player?.Set(0, found.spinePlayName ?? "", loop: false).Completed += _ =>
        {
            graphic.StartAnimation = "";
            graphic.Owner.Active = false;
        };
    }

    internal void RunAt(float timeScale)
    {
        foreach (WarriorSpineProperty property in warriorSpineProperties ?? [])
        {
            if (property.spineAnimation != null)
                property.spineAnimation.RunAt(timeScale);
        }
    }
}
