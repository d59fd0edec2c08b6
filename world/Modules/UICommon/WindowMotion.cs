using Engine.Tweening;

/// <summary>
/// How the game's windows come and go: the fading <see cref="Popup"/> beside it is made quick, its "Window" swells into place, and the
/// title plate drops at the end.
/// </summary>
public sealed class WindowMotion : ScriptComponent
{
    private const float OpenSeconds = 0.22f, CloseSeconds = 0.14f;
    private const float FirstScale = 0.94f, TitleDrop = 20;

    public override void OnCreate()
    {
        // A preview of the template has none.
        if (this.Get<Popup>() is not { } popup)
            return;

        popup.OnAwake();
        popup.showDuration = OpenSeconds;
        popup.hideDuration = CloseSeconds;
        popup.showAudioName = PanelSounds.Pop;
        popup.hideAudioName = PanelSounds.Hide;
        popup.OnShow += Enter;
    }

    private void Enter()
    {
        Transform window = Transform.FindChild("Window")!;
        window.LocalScale = new Vector3(FirstScale, FirstScale, 1);
        window.TweenScale(Vector3.One, OpenSeconds).Ease(Ease.OutBack).Smooth();
        if (window.FindChild("Title") is RectTransform title)
        {
            Vector2 place = title.AnchoredPosition;
            title.AnchoredPosition = place + Vector2.UnitY * TitleDrop;
            title.TweenAnchoredPosition(place, OpenSeconds).Ease(Ease.OutBack).Delay(OpenSeconds / 2).Smooth();
        }
    }
}
