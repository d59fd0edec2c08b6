namespace Engine;

/// <summary>Marks a public field as run-time state, which is neither copied nor saved.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
