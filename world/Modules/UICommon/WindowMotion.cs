using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>
/// How the game's windows come and go: the fading <see cref="Popup"/> beside it is made quick, its "Window" swells into place, and the
/// lintel drops at the end.
/// </summary>
public sealed class WindowMotion : ScriptComponent
{
    private const float OpenSeconds = 0.22f, CloseSeconds = 0.14f, DoubleClickSeconds = 0.3f;
    private const float FirstScale = 0.94f, LintelDrop = 20;

    private Popup _popup = null!;

    public override void OnCreate()
    {
        _popup = this.Get<Popup>()!;
        _popup.OnAwake();
        _popup.showDuration = OpenSeconds;
        _popup.hideDuration = CloseSeconds;
        _popup.showAudioName = PanelSounds.Pop;
        _popup.hideAudioName = PanelSounds.Hide;
        _popup.OnShow += Enter;
    }

    public override void OnDestroyed() => Tween.KillAllOn(this);

    private void Enter()
    {
        Transform window = Transform.FindChild("Window")!;
        window.LocalScale = new Vector3(FirstScale, FirstScale, 1);
        window.TweenScale(Vector3.One, OpenSeconds).Ease(Ease.OutBack);
        if (window.FindChild("Title") is RectTransform lintel)
        {
            Vector2 place = lintel.AnchoredPosition;
            lintel.AnchoredPosition = place + Vector2.UnitY * LintelDrop;
            lintel.TweenAnchoredPosition(place, OpenSeconds).Ease(Ease.OutBack).Delay(OpenSeconds / 2);
        }

        // The second half of a double click on an entry would meet the backdrop, and close what the first has opened.
        _popup.canvasGroup.TakesPointers = false;
        SceneObject? shield = this.Get<UIWin>()!.modalType == ModalType.NoneType ? null : RaiseShield();
        Tween.After(DoubleClickSeconds, () =>
        {
            _popup.canvasGroup.TakesPointers = true;
            Destroy(shield);
        }).Id(this);
    }

    /// <summary>Swallows the clicks that a modal window does not take yet, or they would reach the screen below it.</summary>
    private SceneObject RaiseShield()
    {
        var shield = new SceneObject("Shield", typeof(RectTransform)) { Layer = Owner.Layer };
        var area = (RectTransform)shield.Transform;
        area.SetParent(Transform, keepWorld: false);
        area.AnchorMin = Vector2.Zero;
        area.AnchorMax = Vector2.One;
        area.SizeDelta = Vector2.Zero;
        shield.Add<Image>().Color = Color.Clear;
        shield.Add<CanvasGroup>().IgnoresParents = true;
        return shield;
    }
}
