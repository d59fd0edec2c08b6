/*
 * Hint, Horserace and Reward each put their entry into a queue and call Resume, which starts the
 * routine of a kind if none is running and something waits. The routine takes entries until its
 * queue is empty and clears its flag in a finally block, so a later call can start it again. The
 * three kinds run side by side. While the object is hidden, entries only collect, and Enabled
 * resumes them.
 */
using System.Collections;
using System.Numerics;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Shows hints, lines of a marquee and flying rewards: each kind from a queue of its own, one at a time.</summary>
public sealed class NoticeController : BehaviourSingleton<NoticeController>
{
    private const float FadeSeconds = 0.2f, HintSeconds = 3;
    private const float MarqueeStart = 450, MarqueeEnd = -400, MarqueeSpeed = 200;
    private const float FlightSeconds = 0.5f, FlightInterval = 0.4f;

    /// <summary>The banner, with its label at "Image/Text".</summary>
    public SceneObject horserace = null!;

    /// <summary>The panel, with its label "Text".</summary>
    public SceneObject hint = null!;

    /// <summary>Where the rewards fly.</summary>
    public SceneObject obj = null!;

    private readonly Queue<string> horseraceQueue = [], hintQueue = [];
    private readonly Queue<SceneObject> reawardQueue = [];
    /// <summary>
    /// Each is true while the routine of its kind runs, which keeps a second one from taking from
    /// the same queue.
    /// </summary>
    private bool ishorserace, ishint, isreaward;

    public override void Enabled() => Resume();

    /// <summary>Drops all that waits.</summary>
    public void Init()
    {
        // What is already showing plays to its end; its routine then finds the queue empty and
        // stops.
        horseraceQueue.Clear();
        hintQueue.Clear();
        reawardQueue.Clear();
    }

    public void Hint(string msg)
    {
        hintQueue.Enqueue(msg);
        Resume();
    }

    public void Horserace(string msg)
    {
        // Checked before the banner is opened below: lines left over from a closed banner are
        // dropped, while those behind an open one keep their turn.
        if (!horserace.Active)
            horseraceQueue.Clear();

        horserace.Active = true;
        horseraceQueue.Enqueue(msg);
        Resume();
    }

    /// <summary>The object is destroyed when it arrives.</summary>
    public void Reward(SceneObject go)
    {
        reawardQueue.Enqueue(go);
        Resume();
    }

    public IEnumerator ling()
    {
        Text label = hint.Transform.FindChild("Text")!.Get<Text>()!;
        ishint = true;
        try
        {
            while (hintQueue.TryDequeue(out string? message))
            {
                hint.Transform.TweenScale(Vector3.One, FadeSeconds);
                label.Content = message;
                label.TweenAlpha(1, FadeSeconds);
                // The fade-in runs within these 3 seconds, so a hint takes 3.2 seconds in all with
                // its fade-out.
                yield return Wait.Seconds(HintSeconds);
                label.TweenAlpha(0, FadeSeconds);
                yield return Wait.Seconds(FadeSeconds);
            }
        }
        finally
        {
            ishint = false;
            // Height shrinks to zero while the width stays, which folds the panel flat.
            hint.Transform.TweenScale(Vector3.UnitX, FadeSeconds);
        }
    }

    public IEnumerator Scrolling()
    {
        Text label = horserace.Transform.FindChild("Image/Text")!.Get<Text>()!;
        ishorserace = true;
        try
        {
            while (horseraceQueue.TryDequeue(out string? message))
            {
                label.Content = message;
                // Measured after the new text is set. A label 150 wide gives 150 + 450 + 400 =
                // 1000, which at 200 a second takes 5 seconds.
                float distance = label.PreferredWidth + MarqueeStart - MarqueeEnd;
                // A tween still running from an earlier line would pull the label away from its
                // new start.
                Tween.KillAllOn(label.Transform);
                label.Transform.LocalPosition = label.Transform.LocalPosition with { X = MarqueeStart };
                label.Transform.TweenLocalPosition(TweenAxis.X, -distance, distance / MarqueeSpeed).Ease(Ease.Linear);
                yield return Wait.Seconds(distance / MarqueeSpeed);
                yield return null;
            }
        }
        finally
        {
            ishorserace = false;
            // Stays open if the routine is disposed with lines waiting, so the next Horserace call
            // does not clear them.
            horserace.Active = horseraceQueue.Count > 0;
        }
    }

    public IEnumerator reward()
    {
        isreaward = true;
        try
        {
            while (reawardQueue.TryDequeue(out SceneObject? flyer))
            {
                // A reward destroyed while it waited is skipped without using up an interval.
                if (flyer == null)
                    continue;

                flyer.Transform.TweenPosition(obj.Transform.Position, FlightSeconds).OnComplete(() => Destroy(flyer));
                flyer.Active = true;
                // Shorter than the flight of 0.5 seconds, so the next reward sets off 0.1 seconds
                // before this one arrives.
                yield return Wait.Seconds(FlightInterval);
            }
        }
        finally
        {
            isreaward = false;
        }
    }

    /// <summary>The routines end when the object is hidden; what waited meanwhile is shown when it is back.</summary>
    private void Resume()
    {
        if (!Owner.ActiveInScene)
            return;

        // Without the count, Enabled would start a routine with nothing to show, whose end would
        // still animate the panel.
        if (!ishint && hintQueue.Count > 0)
            RunRoutine(ling());

        if (!ishorserace && horseraceQueue.Count > 0)
            RunRoutine(Scrolling());

        if (!isreaward && reawardQueue.Count > 0)
            RunRoutine(reward());
    }
}
