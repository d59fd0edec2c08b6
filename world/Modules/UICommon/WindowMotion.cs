using System.Collections;
using Engine.Time;
using Engine.Tweening;

/// <summary>
/// How the game's windows come and go: the fading <see cref="Popup"/> beside it is made quick, its "Window" swells into place, and the
/// title plate drops at the end. All that waits until the window is complete.
/// </summary>
public sealed class WindowMotion : ScriptComponent
{
    private const float OpenSeconds = 0.22f, CloseSeconds = 0.14f;
    private const float FirstScale = 0.94f, TitleDrop = 20;

    /// <summary>What has not come by then, from a slow host say, appears whenever it does.</summary>
    private const float LongestWait = 0.5f;

    private Func<bool>? _isLoading;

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

    // The routine that would let it go on ends here too. So all arrives at once, and the title is at its place for the next opening.
    public override void OnDisabled() => Array.ForEach(Moved(), moved => Tween.KillAllOn(moved, complete: true));

    /// <summary>For a window that is being opened: it stays unseen while what it shows is on its way.</summary>
    public void WaitWhile(Func<bool> isLoading) => _isLoading = isLoading;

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
        RunRoutine(WaitUntilComplete());
    }

    private IEnumerator WaitUntilComplete()
    {
        // By the next frame the window has made its rows, and asked for their pictures.
        yield return null;
        if (IsIncomplete())
            Hold(true);
        float deadline = GameClock.RealNow + LongestWait;
        while (IsIncomplete() && GameClock.RealNow < deadline)
            yield return null;
        Hold(false);
    }

    private bool IsIncomplete() =>
        _isLoading?.Invoke() == true || Transform.GetAllBelow<GraphicSetter>().Any(picture => picture.IsLoading);

    private void Hold(bool isHeld) => Array.ForEach(Moved(), moved => Tween.PauseAllOn(moved, isHeld));

    private EngineObject?[] Moved() => [this.Get<CanvasGroup>(), Transform.FindChild("Window"), Transform.FindChild("Window/Title")];
}
