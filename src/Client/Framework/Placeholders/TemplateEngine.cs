namespace glib;

/// <summary>A name that scripts refer to; texts are filled by <see cref="StringTemplate"/>.</summary>
public sealed class TemplateEngine;
