namespace glib;

/// <summary>Has no members. Texts are filled by <see cref="StringTemplate"/>.</summary>
[ForScripts]
public sealed class TemplateEngine;
