using System.Reflection;

/// <summary>
/// What a filled replacement slot holds: the static script method that runs in place of a compiled one. Woven code reaches it
/// through a stub (<see cref="Call"/>) or, where no stub can be written down, through a call session.
/// </summary>
[EditorOnlyClass]
public sealed class DelegateBridge(MethodInfo methodInfo)
{
    // Sessions are stacked per thread, so that nested and parallel calls through one slot keep their own arguments.
    [ThreadStatic] private static Session? _session;

    // So are the calls of compiled bodies, which only the calling thread may make past the replacement.
    [ThreadStatic] private static OriginalCall? _originalCall;

    private readonly MethodInvoker _invoker = MethodInvoker.Create(methodInfo);

    public readonly MethodInfo methodInfo = methodInfo;

    /// <summary>The arguments of this thread's open session; null outside one.</summary>
    public List<object?>? paramList => _session?.Arguments;

    /// <summary>What the replacement returned in this thread's open session.</summary>
    public object? result => _session?.Result;

    /// <summary>Whether this thread runs the compiled body although the slot is filled. Woven code asks before it comes here.</summary>
    public bool IsPassedOver
    {
        get
        {
            OriginalCall? call = _originalCall;
            while (call != null && call.Bridge != this)
                call = call.Outer;
            return call != null;
        }
    }

    /// <summary>Runs the replacement for a stub. Its exceptions arrive unwrapped.</summary>
    public object? Call(object?[] arguments) => _invoker.Invoke(null, arguments.AsSpan());

    public void InvokeSessionStart() => _session = new Session(_session);

    public void InParam<T>(T p) => _session!.Arguments.Add(p);

    public void InParams<T>(T[] p) => _session!.Arguments.Add(p);

    public void Invoke(int nRet)
    {
        Session session = _session!;
        try
        {
            session.Result = _invoker.Invoke(null, session.Arguments);
        }
        catch
        {
            _session = session.Outer;
            throw;
        }
    }

    public void OutParam<T>(int pos, out T ret)
    {
        try
        {
            ret = (T)_session!.Arguments[pos]!;
        }
        catch
        {
            InvokeSessionEnd();
            throw;
        }
    }

    public TResult InvokeSessionEndWithResult<TResult>()
    {
        object? returned = result;
        InvokeSessionEnd();
        return (TResult)returned!;
    }

    public void InvokeSessionEnd() => _session = _session!.Outer;

    /// <summary>Runs what calls the compiled method; until it returns, this thread finds the compiled body in nested calls too.</summary>
    internal object? PassOver(Func<object?> original)
    {
        OriginalCall? outer = _originalCall;
        _originalCall = new OriginalCall(this, outer);
        try
        {
            return original();
        }
        finally
        {
            _originalCall = outer;
        }
    }

    private sealed class OriginalCall(DelegateBridge bridge, OriginalCall? outer)
    {
        public readonly DelegateBridge Bridge = bridge;
        public readonly OriginalCall? Outer = outer;
    }

    private sealed class Session(Session? outer)
    {
        public readonly Session? Outer = outer;
        public readonly List<object?> Arguments = [];
        public object? Result;
    }
}
