using glib;

/// <inheritdoc cref="ConfigSystemConfParser_Properties"/>
public sealed class I18NConfParser_Properties() : I18NConfParser(new ConfigSystemConfParser_Properties());
