namespace glib;

/// <summary>Cancels nothing: tasks are cancelled through their completion source.</summary>
[ForScripts]
public sealed class GCancellationTokenSource;
