using glib;

/// <inheritdoc cref="ConfigSystemConfParser_Xml"/>
public sealed class I18NConfParser_Xml() : I18NConfParser(new ConfigSystemConfParser_Xml());
