/*
 * Plays videos through a VideoPlayerControll and taps the overlay that holds its skip button, then
 * checks the callbacks, the picture and the button. The constructor wires both objects while they
 * are inactive and activates them last, so that whatever runs on activation finds its fields
 * filled. The callbacks write to _heard, whose order the tests compare after simulated time has
 * passed.
 */
using Engine.Scene;
using Engine.UI;
using Engine.Video;

namespace Client.Tests;

public sealed class VideoTests : ClientTest
{
    private readonly List<object?> _heard = [];
    private readonly VideoPlayerControll _player;
    private readonly VideoPlayCanvasControll _overlay;

    public VideoTests()
    {
        Make<TimeClockHelper>();
        SceneObject screen = new() { Active = false }, cover = new() { Active = false };
        _player = screen.Add<VideoPlayerControll>();
        (_player.video, _player._rawImg) = (screen.Add<VideoPlayer>(), screen.Add<RawImage>());
        _player._jumpCallBack = () => _heard.Add("skip");
        _player.SetVideoStartedHandler(() => _heard.Add("start"));
        _player.SetCompleteHandler(() => _heard.Add("end"));
        // A handler with an argument is kept beside the plain one: the tests expect "end" and then
        // 7.
        _player.SetCompleteHandler(_heard.Add, 7);

        _overlay = cover.Add<VideoPlayCanvasControll>();
        (_overlay._emptyBtnClick, _overlay._jumpBtn) = (cover.Add<Button>(), Make<Button>(cover.Transform));
        _overlay._jumpBtn.Owner.Add<CanvasGroup>().Alpha = 0;
        _overlay._jumpBtn.Owner.Active = false;
        screen.Active = cover.Active = true;
    }

    /// <summary>
    /// Shown without Pressable means that the button is fading in or out.
    /// </summary>
    private (bool Shown, bool Pressable) Skip => (_overlay._jumpBtn.Owner.Active, _overlay._jumpBtn.Interactable);

    [Fact]
    public void The_skip_button_stays_for_three_seconds_after_the_last_tap()
    {
        _overlay._emptyBtnClick.Clicked.Invoke();
        Pass(0.2);
        Assert.Equal((true, false), Skip);
        Pass(1.8);

        _overlay._emptyBtnClick.Clicked.Invoke();
        // This moment is 4.9 seconds after the first tap but 2.9 after the second, so the button
        // is still there only if the second tap restarted the three seconds.
        Pass(2.9);
        Assert.Equal((true, true), Skip);
        Pass(0.5);
        Assert.Equal((false, false), Skip);
    }

    [Fact]
    public void A_tap_while_the_skip_button_fades_out_brings_it_back()
    {
        _overlay._emptyBtnClick.Clicked.Invoke();
        Pass(3.1);
        Assert.Equal((true, false), Skip);

        _overlay._emptyBtnClick.Clicked.Invoke();
        Pass(2);
        Assert.Equal((true, true), Skip);
        // A fade-out left running from before the second tap would have pulled this below 1.
        Assert.Equal(1, _overlay._jumpBtn.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void A_skip_ends_the_video_and_removes_both_objects()
    {
        _overlay._emptyBtnClick.Clicked.Invoke();
        _overlay._jumpBtn.Clicked.Invoke();
        Pass(4);

        Assert.Equal(["skip", "end", 7], _heard);
        // Both fields are readonly and were filled by the constructor, so this holds only because
        // the engine's own comparison reports a destroyed object as null.
        Assert.True(_player == null && _overlay == null);
    }

    [Fact]
    public void The_end_may_start_the_next_video_whose_picture_then_shows()
    {
        List<float> alphas = [];
        _player.SetVideoStartedHandler(() => alphas.Add(_player._rawImg!.Color.A));
        _player.SetCompleteHandler(() =>
        {
            // The limit of two starts keeps the handler from playing for ever. Play is called from
            // inside the end of the first video, so hiding the picture after this handler would
            // blank the second one.
            if (alphas.Count < 2)
                _player.Play();
        });
        _player.Play();
        Pass(0.5);

        Assert.Equal([1, 1], alphas);
    }

    [Fact]
    public void A_video_that_follows_later_shows_its_picture_too()
    {
        List<float> alphas = [];
        _player.SetVideoStartedHandler(() => alphas.Add(_player._rawImg!.Color.A));
        for (int film = 0; film < 2; film++)
        {
            _player.Play();
            Pass(0.2);
        }

        Assert.Equal([1, 1], alphas);
    }

    [Fact]
    public void At_its_end_the_picture_goes_and_the_object_stays()
    {
        _player.Init(40);
        _player.Play();
        Pass(0.2);

        Assert.Equal(["start", "end", 7], _heard);
        Assert.Equal(0, _player._rawImg!.Color.A);
        Assert.Equal(40, _player.Get<Canvas>()!.SortingOrder);
    }
}
