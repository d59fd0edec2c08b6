using System.Numerics;

/// <summary>Gets the scale that a pinch has arrived at.</summary>
public delegate void ScaleValueChangedEventCallback(Vector2 currentScaleValue);
