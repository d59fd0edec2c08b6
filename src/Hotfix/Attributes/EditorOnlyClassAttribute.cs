/// <summary>No replacement slots for this class, its nested and derived classes, or any method whose signature names it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class EditorOnlyClassAttribute : Attribute;
