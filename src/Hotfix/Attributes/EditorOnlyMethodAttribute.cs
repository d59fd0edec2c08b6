/// <summary>No replacement slot for this method. For a property, mark the accessor.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Constructor)]
public sealed class EditorOnlyMethodAttribute : Attribute;
