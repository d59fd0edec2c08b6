namespace glib;

/// <summary>Two texts and three numbers as the argument of an event.</summary>
public record struct ParamDataBusString2Int3(string? String0, string? String1, int Int0, int Int1, int Int2 = 0);
