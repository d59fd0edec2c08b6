/// <summary>A name that scripts refer to.</summary>
public sealed class WhelpConfig;
