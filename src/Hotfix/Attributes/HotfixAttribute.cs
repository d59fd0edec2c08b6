/// <summary>Marks a class that scripts are meant to patch. Classes get their slots with or without it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HotfixAttribute : Attribute;
