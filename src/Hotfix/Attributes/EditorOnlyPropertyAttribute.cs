/// <summary>Marks a property that only tools use. The weaver does not read it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class EditorOnlyPropertyAttribute : Attribute;
