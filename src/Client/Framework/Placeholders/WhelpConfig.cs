/// <summary>Has no members.</summary>
[ForScripts]
public sealed class WhelpConfig;
