namespace Engine;

/// <summary>
/// What all signals share. Authored listeners are called first, then those that code added, in the order of adding.
/// A call reaches the listeners that were there when it began; one that fails is logged and the others go on.
/// </summary>
public abstract class SignalBase
{
    // Both arrays are replaced, never changed, so a running call keeps its own.
    private AuthoredListener[] _authored = [];
    private Delegate[] _code = [];

    public int AuthoredCount => _authored.Length;
    public int CodeCount => _code.Length;
    public IReadOnlyList<AuthoredListener> AuthoredListeners => _authored;
    public IReadOnlyList<Delegate> CodeListeners => _code;

    /// <summary>Adds a listener that is saved with a template and copied with its object.</summary>
    public void AddAuthored(AuthoredListener listener) => _authored = [.. _authored, listener];

    /// <summary>Removes the listeners that code added; authored ones stay.</summary>
    public void RemoveAll() => _code = [];

    internal void SetAuthored(AuthoredListener[] listeners) => _authored = listeners;

    private protected void AddCode(Delegate? listener)
    {
        if (listener != null)
            _code = [.. _code, listener];
    }

    private protected void RemoveCode(Delegate? listener) => _code = Array.FindAll(_code, other => !other.Equals(listener));

    private protected void Raise<TArguments>(TArguments arguments, Action<Delegate, TArguments> call)
    {
        Delegate[] code = _code;
        foreach (AuthoredListener listener in _authored)
            listener.Invoke();
        foreach (Delegate listener in code)
        {
            try
            {
                call(listener, arguments);
            }
            catch (Exception failure)
            {
                GameConsole.Exception(failure);
            }
        }
    }
}
