namespace Engine.Tweening;

/// <summary>The one part of a vector that a tween changes.</summary>
public enum TweenAxis
{
    X,
    Y,
    Z,
}
