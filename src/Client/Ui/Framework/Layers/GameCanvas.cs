using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// The root of the game's UI: one canvas for each layer, and three blockers that catch input. It is <see
/// cref="Global.canvas"/>.
/// </summary>
public sealed class GameCanvas : Component
{
    public const float PlaneDistance = 5;

    public Canvas? World;
    public Canvas? Scene;
    public Canvas? Content;
    public Canvas? Popup;
    public Canvas? DynamicContent1;
    public Canvas? DynamicContent2;
    public Canvas? DynamicContent3;
    public Canvas? Top;
    public Canvas? Dynamic3DContent;
    public Camera? UiCamera;

    [Authored]
    internal SceneObject? _disableContent, _disableUnderPopup, _disableAll, _battleWarriorContent;

    private bool _interactable = true;

    public SceneObject? GetBattleWarriorContent => _battleWarriorContent;

    public override void Created()
    {
        Global.canvas = this;
        OnContentValueChanged(true);
        OnUnderPopupChanged(true);
        OnInputValueChanged(true);
    }

    /// <summary>Lets input reach the content layer, or not.</summary>
    public void OnContentValueChanged(bool value) => _disableContent?.Active = !value;

    /// <summary>Lets input reach what lies below the popups, or not.</summary>
    public void OnUnderPopupChanged(bool value) => _disableUnderPopup?.Active = !value;

    /// <summary>Lets input reach anything, or not.</summary>
    public void OnInputValueChanged(bool value) => _disableAll?.Active = !value;

    /// <summary>As <see cref="OnInputValueChanged"/>, but only when the value differs from the last one given here.</summary>
    public void SetInteractable(bool value)
    {
        if (value == _interactable)
            return;

        _interactable = value;
        OnInputValueChanged(value);
    }

    public void SetPlaneDistance(float distance)
    {
        foreach (Canvas? layer in new[] { Scene, Content, Popup, DynamicContent1, DynamicContent2, DynamicContent3, Top, Dynamic3DContent })
            layer?.PlaneDistance = distance;
    }

    public void ResetPlaneDistance() => SetPlaneDistance(PlaneDistance);

    internal Canvas? RootOf(BaseLayout.Layer layer) => layer switch
    {
        BaseLayout.Layer.Scene => Scene,
        BaseLayout.Layer.Content => Content,
        BaseLayout.Layer.DynamicContent1 => DynamicContent1,
        BaseLayout.Layer.DynamicContent2 => DynamicContent2,
        BaseLayout.Layer.Top => Top,
        BaseLayout.Layer.DynamicContent3 => DynamicContent3,
        _ => Popup,
    };
}
