/// <summary>A file as its bytes.</summary>
public sealed class I18NResBytes : I18NResBase;
