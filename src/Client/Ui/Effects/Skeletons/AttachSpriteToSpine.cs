/*
 * Passes calls on to the skeleton drawer beside it, which is looked up at each use, and to that
 * drawer's player. PlayAnimationList keeps its own copy of the names and listens for the player's
 * Completed event. Each completion moves _curAnimationIndex on and Play starts the next name,
 * until the completion of the last one removes the listener.
 */
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;

/// <summary>Lets scripts hang sprites on the slots of the skeleton beside it, and play its animations one after the other.</summary>
public sealed class AttachSpriteToSpine : Component
{
    private List<string> _animationList = [];
    private int _curAnimationIndex;
    private bool _isLoopAtEnd = true;

    private SkeletonDrawer? _spine => this.Get<SkeletonDrawer>();

    public override void Created() => Initialize(overwrite: false);

    public void Initialize(bool overwrite) => _spine?.Initialize(overwrite);

    public void Attach(Sprite? sprite, string slotName, Texture? alphaTexture, float spriteScale) =>
        SpineUtils.AttachSpriteToSpine(_spine, sprite, alphaTexture, slotName, spriteScale);

    public void Dettach(string slotName) => SpineUtils.DettachSpriteFromSpine(_spine, slotName);

    public void PlayAnimation(string animationName, bool loop) => _spine?.Player?.Set(0, animationName, loop);

    public void PlayAnimationList(List<string> animationNames, bool loopAtEnd)
    {
        _animationList = [.. animationNames];
        _curAnimationIndex = 0;
        _isLoopAtEnd = loopAtEnd;
        // Taking the listener off first keeps it single when a new list replaces one still
        // running; attached twice, it would move on two names at one completion.
        _spine?.Player?.Completed -= OnAnimationComplete;
        _spine?.Player?.Completed += OnAnimationComplete;
        Play();
    }

    public void ClearSpineTracks() => _spine?.Player?.ClearAll();

    /// <summary>Each call adds one more listener, which gets the name of every event in the animations.</summary>
    public void SetAnimationEventHandler(Action<string> handler) => _spine?.Player?.Event += (_, name) => handler(name);

    private void Play()
    {
        // Only the last name may loop: of three with _isLoopAtEnd set, the first two play once and
        // the third repeats. An empty list starts nothing.
        if (_curAnimationIndex < _animationList.Count)
            PlayAnimation(_animationList[_curAnimationIndex], _isLoopAtEnd && _curAnimationIndex == _animationList.Count - 1);
    }

    private void OnAnimationComplete(TrackEntry entry)
    {
        if (_curAnimationIndex >= _animationList.Count - 1)
        {
            _spine?.Player?.Completed -= OnAnimationComplete;
            return;
        }
        _curAnimationIndex++;
        Play();
    }
}
