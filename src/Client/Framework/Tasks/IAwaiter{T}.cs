namespace glib;

/// <summary>The outcome behind a <see cref="GTask{T}"/>.</summary>
public interface IAwaiter<out T> : IAwaiter
{
    new T GetResult();
}
