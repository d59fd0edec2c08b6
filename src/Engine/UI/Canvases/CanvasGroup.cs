using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Fades, locks or lets pointers pass through all graphics at and below its object.</summary>
public sealed class CanvasGroup : Component, IDrawSetting
{
    /// <summary>From 0 to 1; multiplies down the tree.</summary>
    [Authored]
    public float Alpha { get; set => DrawOrder.Set(ref field, Math.Clamp(value, 0, 1)); } = 1;

    /// <summary>While off, the controls below it are off too, and look it.</summary>
    [Authored]
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (IsLive)
                TellControls();
        }
    } = true;

    [Authored]
    public bool TakesPointers { get; set; } = true;

    /// <summary>Whether the groups above it do not count here.</summary>
    [Authored]
    public bool IgnoresParents
    {
        get;
        set
        {
            if (field == value)
                return;
            DrawOrder.Set(ref field, value);
            if (IsLive)
                TellControls();
        }
    }

    public override void Enabled() => Switched();

    public override void Disabled() => Switched();

    /// <summary>Whether every group that counts for an object is <see cref="Interactable"/>.</summary>
    public static bool AllowsInteraction(Transform transform) => AllAgree(transform, static group => group.Interactable);

    /// <summary>Whether every group that counts for an object <see cref="TakesPointers"/>.</summary>
    public static bool AllowsPointers(Transform transform) => AllAgree(transform, static group => group.TakesPointers);

    void IDrawSetting.Apply(ref DrawScope scope)
    {
        if (IsLive)
            scope.Alpha = IgnoresParents ? Alpha : scope.Alpha * Alpha;
    }

    private void Switched()
    {
        DrawOrder.MarkChanged();
        if (!Interactable || IgnoresParents)
            TellControls();
    }

    private void TellControls() => Array.ForEach(this.GetAllBelow<Selectable>(), control => control.PermissionChanged());

    private static bool AllAgree(Transform? transform, Func<CanvasGroup, bool> agrees)
    {
        for (; transform is not null; transform = transform.Parent)
        {
            if (transform.GetEnabled<CanvasGroup>() is { } group && (!agrees(group) || group.IgnoresParents))
                return agrees(group);
        }
        return true;
    }
}
