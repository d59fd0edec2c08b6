using Engine.Tweening;

/// <summary>Something has been gained: a chime, a flare of the lamp, and sparks that rise.</summary>
public sealed class RewardPart : Part
{
    private const float Seconds = 1.1f;

    public required Graphic flare;

    /// <summary>Its children are the sparks, which set out anywhere inside it.</summary>
    public required RectTransform sparks;

    /// <summary>Lights a graphic and lets it die down, while it rises from that place.</summary>
    public static void Lift(Graphic graphic, Vector2 from, float height)
    {
        RectTransform area = graphic.RectTransform;
        Tween.KillAllOn(area);
        area.AnchoredPosition = from;
        area.TweenAnchoredPosition(from + Vector2.UnitY * height, Seconds);
        Flash(graphic);
    }

    public void Play()
    {
        AudioPlayer.Play("UI_reward.ogg");
        Flash(flare);
        foreach (Graphic spark in sparks.GetAllBelow<Graphic>())
            Lift(spark, new Vector2(Between(-0.5f, 0.5f), Between(-0.5f, 0.5f)) * sparks.Rect.Size, height: Between(30, 90));

        static float Between(float least, float most) => RandomSource.Shared.Range(least, most);
    }

    private static void Flash(Graphic graphic)
    {
        Tween.KillAllOn(graphic);
        graphic.Color = graphic.Color.WithAlpha(1);
        graphic.TweenAlpha(0, Seconds).Ease(Ease.InCubic);
    }
}
