/// <summary>Marks what is there only for scripts, which call, read or replace it.</summary>
public sealed class ForScriptsAttribute : Attribute;
