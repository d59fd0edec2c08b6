namespace Velquin.ContentPacker.Authoring;

/// <summary>
/// Marks code with which content is written: a mistake that shows there is told with the line that called it. On a method it does not
/// cover lambdas, on a class it does.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class HelperAttribute : Attribute;
