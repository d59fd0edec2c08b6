using glib;

/// <inheritdoc cref="ConfigSystemConfParser_Json"/>
public sealed class I18NConfParser_Json() : I18NConfParser(new ConfigSystemConfParser_Json());
