using System.Collections;
using Engine.Scene;
using Engine.Skeletons;

/// <summary>The figure of the loading page, which makes its entrance whenever the page is shown.</summary>
public sealed class LoadingAnimation : Component
{
    private SkeletonGraphic? skeleton;

    /// <summary>True during the entrance.</summary>
    public bool playing { get; private set; }

    public override void Created() => skeleton = this.Get<SkeletonGraphic>();

    public override void Enabled()
    {
        skeleton?.Color = skeleton.Color.WithAlpha(0);
        RunRoutine(Play());
    }

    public override void Disabled() => playing = false;

    public IEnumerator Play()
    {
        playing = true;
        yield return Yielders.EndOfFrame;
        skeleton?.Color = skeleton.Color.WithAlpha(1);
        yield return skeleton?.Player?.Set(0, "chuchang", loop: false);
        skeleton?.Player?.Set(0, "loop", loop: false);
        playing = false;
    }
}
