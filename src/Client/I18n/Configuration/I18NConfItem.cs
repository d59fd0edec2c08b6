using glib;

/// <summary>One entry of a table of bundles or of a bundle's meta file.</summary>
public sealed class I18NConfItem : ConfigSystemConfItem;
