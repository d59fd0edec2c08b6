namespace Engine.Assets;

/// <summary>
/// Marks a service or a developers' tool, which only the built-in files may name. A bundle can come from outside, and a clip in it
/// can call the methods of its components without a click.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class BuiltInOnlyAttribute : Attribute;
