namespace Engine.Scene;

/// <summary>Adding a component of this class, or of one derived from it, gives a plain object a <see cref="RectTransform"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NeedsRectTransformAttribute : Attribute;
