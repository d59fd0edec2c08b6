using Engine.Tweening;

namespace Velquin.Content.Effects;

/// <summary>
/// One sprite of a <see cref="SkeletalEffect"/>. Each call adds a movement to those before; without times it lasts the sprite's life.
/// </summary>
[Helper]
internal sealed class EffectSprite(string picture, float from, float to, Vector2 position, float size)
{
    private readonly List<Func<State, float, State>> _movements = [];

    public string Picture => picture;

    public float From => from;

    public float To => to;

    public State At(float time) => _movements.Aggregate(new State(position, 0, new Vector2(size), 1), (state, move) => move(state, time));

    public EffectSprite Turned(float degrees) => With((state, _) => state with { Turn = state.Turn + degrees });

    /// <summary>A negative width mirrors it.</summary>
    public EffectSprite Stretched(float width, float height) =>
        With((state, _) => state with { Scale = state.Scale * new Vector2(width, height) });

    public EffectSprite Opens(Opening how, float seconds = 0.2f) => With((state, time) =>
    {
        float share = (time - from) / seconds;
        float swing = Ease.OutBack.Evaluate(share);
        return how switch
        {
            Opening.Pop => state with { Scale = state.Scale * float.Lerp(0.3f, 1, swing) },
            Opening.Rise => state with { Scale = state.Scale * new Vector2(1, swing) },
            Opening.Unroll => state with { Scale = state.Scale * new Vector2(Ease.OutCubic.Evaluate(share), 1) },
            _ => state with { Alpha = state.Alpha * Math.Clamp(share, 0, 1) },
        };
    });

    public EffectSprite Fades(float seconds = 0.2f) =>
        With((state, time) => state with { Alpha = state.Alpha * Math.Clamp((to - time) / seconds, 0, 1) });

    /// <summary>Leaves by folding flat as it fades.</summary>
    public EffectSprite Folds(float seconds = 0.2f) => Fades(seconds)
        .With((state, time) => state with { Scale = state.Scale * new Vector2(1, Ease.OutQuad.Evaluate((to - time) / seconds)) });

    public EffectSprite Flies(float x, float y, Ease ease = Ease.Linear, float? start = null, float? end = null) =>
        With((state, time) => state with { Position = state.Position + new Vector2(x, y) * ease.Evaluate(Share(time, start, end)) });

    /// <summary>Rises by that much and comes down again.</summary>
    public EffectSprite Arcs(float height, float? start = null, float? end = null) => With((state, time) =>
    {
        float share = Share(time, start, end);
        return state with { Position = state.Position - new Vector2(0, 4 * height * share * (1 - share)) };
    });

    public EffectSprite Spins(float degrees, float? start = null, float? end = null) =>
        With((state, time) => state with { Turn = state.Turn + degrees * Share(time, start, end) });

    public EffectSprite Grows(float first, float last, float? start = null, float? end = null) =>
        With((state, time) => state with { Scale = state.Scale * float.Lerp(first, last, Ease.OutQuad.Evaluate(Share(time, start, end))) });

    /// <summary>Swings about its origin, as a wing does.</summary>
    public EffectSprite Beats(float degrees, float period) =>
        With((state, time) => state with { Turn = state.Turn + degrees * Wave(time, period) });

    /// <summary>Shows its face and its edge by turns, as a thrown coin does.</summary>
    public EffectSprite Flips(float period) =>
        With((state, time) => state with { Scale = state.Scale * new Vector2(0.65f + 0.35f * Wave(time, period), 1) });

    public EffectSprite Flickers(float period = 0.25f) =>
        With((state, time) => state with { Scale = state.Scale * new Vector2(1, 1 + 0.1f * Wave(time, period)) });

    public EffectSprite Breathes(float share, float period) =>
        With((state, time) => state with { Scale = state.Scale * (1 + share * Wave(time, period)) });

    /// <summary>Goes round its place on an ellipse, and is smaller on the far side.</summary>
    /// <param name="phase">Where on the way it begins, 0 to 1.</param>
    public EffectSprite Circles(float width, float height, float period, float phase = 0) => With((state, time) =>
    {
        var (sine, cosine) = MathF.SinCos(MathF.Tau * ((time - from) / period + phase));
        var fromCentre = new Vector2(width * cosine, height * sine);
        return state with { Position = state.Position + fromCentre, Scale = state.Scale * (1 + 0.2f * sine) };
    });

    /// <summary>Takes its position as one on the other sprite, and goes with that.</summary>
    public EffectSprite On(EffectSprite carrier) => With((state, time) =>
    {
        State under = carrier.At(time);
        var turn = Matrix3x2.CreateRotation(float.DegreesToRadians(under.Turn));
        Vector2 carried = under.Position + Vector2.Transform(state.Position * under.Scale, turn);
        return new State(carried, state.Turn + under.Turn, state.Scale * under.Scale, state.Alpha * under.Alpha);
    });

    private float Wave(float time, float period) => MathF.Sin(MathF.Tau * (time - from) / period);

    private float Share(float time, float? start, float? end) =>
        Math.Clamp((time - (start ?? from)) / ((end ?? to) - (start ?? from)), 0, 1);

    private EffectSprite With(Func<State, float, State> movement)
    {
        _movements.Add(movement);
        return this;
    }

    public readonly record struct State(Vector2 Position, float Turn, Vector2 Scale, float Alpha);
}
