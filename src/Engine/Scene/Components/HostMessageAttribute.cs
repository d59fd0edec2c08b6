namespace Engine.Scene;

/// <summary>Lets the host app call this method of a component, with one text or without arguments.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HostMessageAttribute : Attribute;
