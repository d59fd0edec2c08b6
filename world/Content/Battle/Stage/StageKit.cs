using Engine.Animation;
using Engine.Graphics;

namespace Velquin.Content.Battle;

/// <summary>What the pieces of a battlefield share: their marks, the look of numbers, and ways to move.</summary>
[Helper]
internal static class StageKit
{
    /// <summary>The bundle of their clips and materials.</summary>
    public const string Plans = "Battle/StagePlans";

    public static Sprite Mark(string id) => Catalog.Get<Sprite>($"Battle/Marks/{id}");

    /// <summary>Slanted digits or words in ink, graded from top to bottom.</summary>
    public static OText Graded(this Component parent, string name, string content, int size, uint top, uint bottom, bool serif = false)
    {
        var text = parent.Label(name, content, new TextStyle(size, Color.White, Serif: serif)).Centered();
        text.Style = FontStyle.BoldItalic;
        text.Graded(Color.FromRgb(top), Color.FromRgb(bottom)).Edged(Palette.Ink, size > 26 ? 3.5f : 2.5f);
        return text;
    }

    public static Clip Scaling(this Clip clip, params (float Time, float Scale)[] keys) => clip
        .Animate<Transform>("", "LocalScale.X", Curve.Through(keys))
        .Animate<Transform>("", "LocalScale.Y", Curve.Through(keys));

    /// <summary>Goes up quickly at first, and comes to rest.</summary>
    public static Clip Rising(this Clip clip, float from, float to, float seconds) => clip.Animate<RectTransform>(
        "", "AnchoredPosition.Y", new Curve(new CurveKey(0, from, 0, 2 * (to - from) / seconds), new CurveKey(seconds, to)));

    /// <summary>Is there at once, stays, and fades out.</summary>
    public static Clip FadingOut(this Clip clip, float from, float to) =>
        clip.Animate<CanvasGroup>("", "Alpha", Curve.Through((0, 1), (from, 1), (to, 0)));

    /// <summary>Gives the object an animator that plays the clip once, and reports its end.</summary>
    public static CommonAniationComplete PlayingOnce(this Component item, string path, Func<Clip> clip) =>
        item.Animated(Catalog.GetOrAdd(path, () => new AnimatorPlan { States = [StateOf(path, "play", clip())] }));

    /// <summary>The same with several clips, each of which waits for the parameter of its name.</summary>
    public static CommonAniationComplete PlayingOn(
        this Component item, string path, AnimatorPlan.ParameterKind kind, params (string Parameter, Clip Clip)[] clips) =>
        item.Animated(Catalog.GetOrAdd(path, () => new AnimatorPlan
        {
            Parameters = [.. clips.Select(clip => new AnimatorPlan.Parameter { Name = clip.Parameter, Kind = kind })],
            States = [new() { Name = "waiting" }, .. clips.Select(clip => StateOf(path, clip.Parameter, clip.Clip))],
            Transitions =
            [
                .. clips.Select(clip =>
                    new AnimatorPlan.Transition { To = clip.Parameter, Conditions = [new() { Parameter = clip.Parameter }] }),
            ],
        }));

    private static AnimatorPlan.State StateOf(string path, string name, Clip clip) => new()
    {
        Name = name,
        Clip = Catalog.Add($"{path}-{name}", clip.Call(clip.Length, nameof(CommonAniationComplete.OnAniationEnd))),
    };

    private static CommonAniationComplete Animated(this Component item, AnimatorPlan plan)
    {
        item.Add<CanvasGroup>();
        item.Add<Animator>().Plan = plan;
        return item.Add<CommonAniationComplete>();
    }
}
