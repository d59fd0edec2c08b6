/// <summary>What an <see cref="AnimatorProperty"/> changes.</summary>
public enum AnimatorType
{
    Position,
    Scale,
    Rotation,
    Alpha,
}
