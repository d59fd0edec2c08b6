/// <summary>Marks a field that only tools use. The weaver does not read it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EditorOnlyFieldAttribute : Attribute;
