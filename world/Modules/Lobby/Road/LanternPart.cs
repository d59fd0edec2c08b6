using Engine.Tweening;

/// <summary>One level on the road, with its number on a tag.</summary>
public sealed class LanternPart : PressablePart
{
    private const float CurrentScale = 1.24f;

    public required Transform lamp;
    public required SceneObject lit, dark, current, blades, chosen;
    public required Graphic darkTag;
    public required Text number, chosenNumber;

    /// <param name="isCurrent">Whether the party stands here, also at the last level after that has been won.</param>
    public void Show(LEVEL_CONF level, bool isWon, bool isCurrent, bool isChosen)
    {
        bool isReached = isWon || isCurrent;
        lit.Active = isReached;
        dark.Active = !isReached;
        darkTag.Owner.Active = !isReached;
        current.Active = isCurrent;
        blades.Active = !isWon && isCurrent;
        chosen.Active = isChosen;
        lamp.LocalScale = new Vector3(isCurrent ? CurrentScale : 1);
        number.Content = Localized.Number(level);
        chosenNumber.Content = number.Content;
        number.Color = number.Color.WithAlpha(isReached ? 1 : 0.6f);
    }

    /// <summary>Answers the arrival of the party.</summary>
    public void Flare()
    {
        if (lamp != null)
            lamp.TweenPunchScale(new Vector3(0.3f), 0.4f, vibrations: 4);
    }

    /// <summary>Answers a click before the party has come this far.</summary>
    public void Refuse()
    {
        Tween.KillAllOn(lamp, complete: true);
        lamp.TweenPunchPosition(new Vector3(5, 0, 0), 0.25f);
    }
}
