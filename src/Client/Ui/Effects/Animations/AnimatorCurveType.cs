/// <summary>Whether an <see cref="AnimatorProperty"/> follows its named ease or its own curve.</summary>
public enum AnimatorCurveType
{
    PlatformEase,
    KeyedCurve,
}
