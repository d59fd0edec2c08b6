namespace Engine;

/// <summary>An event without arguments that templates and code can both listen to.</summary>
public class Signal : SignalBase
{
    public void Add(Action? listener) => AddCode(listener);

    /// <summary>Removes the same method on the same target, however often it was added.</summary>
    public void Remove(Action? listener) => RemoveCode(listener);

    public void Invoke() => Raise(0, static (listener, _) => ((Action)listener)());
}

/// <summary>A <see cref="Signal"/> with one argument.</summary>
public class Signal<A> : SignalBase
{
    public void Add(Action<A>? listener) => AddCode(listener);

    /// <inheritdoc cref="Signal.Remove"/>
    public void Remove(Action<A>? listener) => RemoveCode(listener);

    public void Invoke(A value) => Raise(value, static (listener, value) => ((Action<A>)listener)(value));
}

/// <summary>A <see cref="Signal"/> with two arguments.</summary>
public class Signal<A, B> : SignalBase
{
    public void Add(Action<A, B>? listener) => AddCode(listener);

    /// <inheritdoc cref="Signal.Remove"/>
    public void Remove(Action<A, B>? listener) => RemoveCode(listener);

    public void Invoke(A first, B second) =>
        Raise((first, second), static (listener, pair) => ((Action<A, B>)listener)(pair.first, pair.second));
}
