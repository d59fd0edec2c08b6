using static FloorThings;

/// <summary>
/// The functions with which a floor's triggers show what happens. None changes the floor or holds up its list of events; each takes
/// effect <c>Float0</c> seconds after its call.
/// </summary>
public sealed class FloorEffects(FloorView view, FloorThings things, SparksPart sparks)
{
    /// <summary>The walker turns to the thing, which hears <see cref="Cue.Touched"/>.</summary>
    public const string Touch = nameof(Touch);

    /// <summary>The cue <c>Long0</c> is given to the walker, or to the thing that was authored on <c>String0</c>.</summary>
    public const string CueWalker = nameof(CueWalker), CueThing = nameof(CueThing);

    /// <summary>A spark flies to the thing in <c>Float1</c> seconds: from that authored on <c>String0</c>, or from the walker.</summary>
    public const string Spark = nameof(Spark);

    /// <summary>The thing moves <c>Float1</c> away from where the walker stood, and back.</summary>
    public const string Nudge = nameof(Nudge);

    /// <summary>Dust rises on the thing's cell.</summary>
    public const string Dust = nameof(Dust);

    /// <summary>The walker's picture moves onto the thing in <c>Float1</c> seconds, and stays there.</summary>
    public const string DrawIn = nameof(DrawIn);

    private const float NudgeSeconds = 0.15f, SparkArc = 30;

    public void Register()
    {
        Register(Touch, (thing, _) =>
        {
            view.Face(thing.Transform);
            thing.Play(Cue.Touched);
        });
        Register(CueWalker, (_, step) => view.figure.Play((Cue)step.Long0));
        Register(CueThing, (_, step) => PropOn(step.String0)?.Play((Cue)step.Long0));
        Register(Spark, (thing, step) =>
            sparks.Send((PropOn(step.String0) ?? view.figure).focus, thing.focus, step.Float1, SparkArc));
        Register(Dust, (thing, _) => view.marks.RaiseDust(thing.tile!.Pos));
        Register(DrawIn, (thing, step) => view.DrawWalkerTo(thing.tile!, step.Float1));
        view.map.RegisterRtFunction(Nudge, (_, tile, step) =>
        {
            // The direction is taken now: by the time of the nudge the walker may stand on the thing.
            Transform thing = PropOf(tile).Transform;
            Tween.KillAllOn(thing, complete: true);
            Vector3 way = (thing.Position - view.walker.Position).Unit() * step.Float1;
            thing.TweenLocalPosition(way, NudgeSeconds / 2).Loops(2, LoopKind.BackAndForth).Delay(step.Float0);
            return true;
        });
    }

    private void Register(string name, Action<Prop, DungeonTileEvent> show) => view.map.RegisterRtFunction(name, (_, tile, step) =>
    {
        Prop thing = PropOf(tile);
        if (step.Float0 > 0)
            Tween.After(step.Float0, () => show(thing, step)).EndsWith(thing);
        else
            show(thing, step);
        return true;
    });

    private Prop? PropOn(string cell) => things.Find(cell) is { } thing ? PropOf(thing) : null;
}
