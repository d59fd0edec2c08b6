namespace glib;

/// <summary>A name that scripts refer to. It cancels nothing; tasks are cancelled through their completion source.</summary>
public sealed class GCancellationTokenSource;
