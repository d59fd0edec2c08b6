using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>The overlay of a video page: a tap anywhere shows the skip button for a while.</summary>
public sealed class VideoPlayCanvasControll : Component
{
    private const float ShownSeconds = 3;
    private const float FadeSeconds = 0.3f;

    /// <summary>A transparent button over the whole video.</summary>
    public Button _emptyBtnClick = null!;

    /// <summary>Hidden at first; its object has a canvas group.</summary>
    public Button _jumpBtn = null!;

    private int _waitDiableIndex;

    // False from the beginning of the fade-out on.
    private bool _jumpBtnShows;

    public override void Created()
    {
        _jumpBtn.Clicked.Add(OnJumpBtnClick);
        _emptyBtnClick.Clicked.Add(OnEmptyBtnClick);
    }

    public override void Destroying() => TimeClockManager.RemoveWait(_waitDiableIndex);

    private void OnEmptyBtnClick()
    {
        TimeClockManager.RemoveWait(_waitDiableIndex);
        _waitDiableIndex = TimeClockManager.AddWait(ShownSeconds, DisableJumpBtn);
        if (_jumpBtnShows)
            return;

        _jumpBtnShows = true;
        _jumpBtn.Interactable = false;
        _jumpBtn.Owner.Active = true;
        FadeJumpBtn(1, OnFadeInComplete);
    }

    private void DisableJumpBtn()
    {
        _jumpBtnShows = false;
        _jumpBtn.Interactable = false;
        FadeJumpBtn(0, OnFadeOutComplete);
    }

    private void FadeJumpBtn(float alpha, Action done)
    {
        var group = _jumpBtn.Get<CanvasGroup>();
        Tween.KillAllOn(group);
        Utils.DOFadeToCanvasGroup(group, alpha, FadeSeconds, (int)Ease.Linear, 1, done);
    }

    private void OnFadeInComplete() => _jumpBtn.Interactable = true;

    private void OnFadeOutComplete() => _jumpBtn.Owner.Active = false;

    private void OnJumpBtnClick()
    {
        EventCenter.Invoke(VideoPlayerControll.VIDEOPLAYJUMPBTNCLICK);
        Destroy(Owner);
    }
}
