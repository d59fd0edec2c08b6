namespace glib;

/// <summary>Three numbers as the argument of an event.</summary>
public record struct ParamDataBusInt3(int Int0, int Int1, int Int2 = 0);
